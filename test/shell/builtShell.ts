import { createBuilder, type Rolldown } from 'vite';

const built = new Map<string, Promise<Rolldown.RolldownOutput['output']>>();
const namePattern = /^public\/(?:client\/([\w-]+)\.js(?:\.map)?|([\w-]+)\.html)$/;
let builder: ReturnType<typeof createBuilder> | undefined;

/** A file as `npm run build:shell` makes it, but readable, built on first request. Returns nothing for other paths. */
export async function builtFileAsync(path: string): Promise<string | undefined> {
  const [, script, page] = namePattern.exec(path) ?? [];
  builder ??= createBuilder({
    configFile: 'vite.shell.config.ts',
    logLevel: 'error',
    build: { write: false, minify: false, sourcemap: 'hidden' },
    // The test runner's own NODE_ENV would make it a developer's build.
    define: { 'import.meta.env.DEV': 'false' },
  });
  const { environments, build } = await builder;
  const name = (script ?? page ?? '').replaceAll('-', '_');
  const environment = environments[name];
  if (!environment) return undefined;
  const outputOf = (result: unknown) => (result as Rolldown.RolldownOutput[])[0]!.output;
  if (!built.has(name)) built.set(name, build(environment).then(outputOf));
  const file = (await built.get(name)!).find(({ fileName }) => fileName === path)!;
  return file.type === 'chunk' ? file.code : String(file.source);
}
