import { createBuilder, type Rolldown } from 'vite';

const built = new Map<string, Promise<string>>();
const namePattern = /^public\/(?:client\/([\w-]+)\.js|([\w-]+)\.html)$/;
let builder: ReturnType<typeof createBuilder> | undefined;

/** A file as `npm run build:shell` makes it, but readable; built when it is first asked for. Nothing for other paths. */
export async function builtFileAsync(path: string): Promise<string | undefined> {
  const [, script, page] = namePattern.exec(path) ?? [];
  builder ??= createBuilder({
    configFile: 'vite.shell.config.ts',
    logLevel: 'error',
    build: { write: false, minify: false },
    // The test runner's own NODE_ENV would make it a developer's build.
    define: { 'import.meta.env.DEV': 'false' },
  });
  const { environments, build } = await builder;
  const environment = environments[(script ?? page ?? '').replaceAll('-', '_')];
  if (!environment) return undefined;
  const read = (result: unknown) => {
    const file = (result as Rolldown.RolldownOutput[])[0]!.output.find(({ fileName }) => fileName === path)!;
    return file.type === 'chunk' ? file.code : String(file.source);
  };
  if (!built.has(path)) built.set(path, build(environment).then(read));
  return built.get(path);
}
