import { expect, test } from 'vitest';
import { readSourceFiles } from './sourceFiles';
import { checkWiring } from './wiring';

test('every service that a class injects is registered somewhere, or its token tells why not', () => {
  const { missing, optional, stale } = checkWiring(readSourceFiles());
  const advice = 'register these, or write "// Unprovided: <reason>" right above their tokens';
  expect(Object.fromEntries([...missing, ...optional]), advice).toEqual({});
  expect(Object.fromEntries(stale), 'these are registered now, so delete their "// Unprovided" lines').toEqual({});
});

test('a service counts as registered under its second name, but not for being imported or asked for', () => {
  const { missing, optional } = checkWiring([
    { path: 'Api.ts', text: 'export { Api as IApi };' },
    { path: 'Player.ts', text: 'inject(IApi); inject(IBank); inject.optional(ILyrics); inject.factory(View);' },
    { path: 'Module.ts', text: "import { IBank } from 'a';\nbuilder.register(Api, (scope) => scope.resolve(IBank));" },
  ]);
  expect([[...missing], [...optional.keys()]]).toEqual([[['IBank', ['Player.ts', 'Module.ts']]], ['ILyrics']]);
});

test('a configuration of a machine counts as missing when no module fills it', () => {
  const { missing } = checkWiring([
    { path: 'src/machines/Config.ts', text: 'export class Delays {\n  popup = int();\n}\nexport class Names {}' },
    { path: 'src/machines/Jackpots.ts', text: 'inject(Delays); inject(Names);' },
  ]);
  expect([...missing.keys()]).toEqual(['Delays']);
});

test('a reason excuses only the token below it, and only while nobody registers that', () => {
  const token = (name: string) => `export const ${name} = service<${name}>('${name}');\n`;
  const reason = '// Unprovided: it is still to come.\n';
  const { optional, stale } = checkWiring([
    { path: 'tokens.ts', text: reason + token('ILyrics') + token('ICover') + reason + token('IBank') },
    { path: 'Player.ts', text: 'inject.optional(ILyrics); inject.optional(ICover); inject.optional(IBank);' },
    { path: 'Module.ts', text: 'builder.registerType(Bank).as(IBank);' },
  ]);
  expect({ optional: [...optional.keys()], stale: [...stale.keys()] }).toEqual({
    optional: ['ICover'],
    stale: ['IBank'],
  });
});
