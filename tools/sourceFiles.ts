import { readdirSync, readFileSync } from 'node:fs';

/** The files of the client itself, without its tests, its films and the stand-in's answers. */
export const readSourceFiles = () =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((name) => /(?<!\.test|\.standin|\.film|\.d)\.ts$/.test(name))
    .sort()
    .map((name) => ({ path: `src/${name.replaceAll('\\', '/')}`, text: readFileSync(`src/${name}`, 'utf8') }));
export type SourceFile = ReturnType<typeof readSourceFiles>[number];
