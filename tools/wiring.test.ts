import { expect, test } from 'vitest';
import { readSourceFiles } from './sourceFiles';
import { checkWiring } from './wiring';

/** Only what features and the secret store bring along asks for these; each leaves the list when it is registered. */
const stillToCome = ['IAssetsChecker', 'ICouponsManager', 'IDynamicConfigProvider', 'ISecretStorePreloader'];

test('every service that a class needs is registered somewhere', () => {
  const { missing, optional } = checkWiring(readSourceFiles());
  process.stdout.write(`Optional services that nobody provides: ${[...optional.keys()].sort().join(', ')}\n`);
  expect(Object.fromEntries(missing)).toEqual(Object.fromEntries(stillToCome.map((name) => [name, expect.any(Array)])));
});

test('a service counts as registered under its second name, but not for being imported or asked for', () => {
  const { missing, optional } = checkWiring([
    { path: 'Api.ts', text: 'export { Api as IApi };' },
    { path: 'Player.ts', text: 'inject(IApi); inject(IBank); inject.optional(ILyrics); inject.factory(View);' },
    { path: 'Module.ts', text: "import { IBank } from 'a';\nbuilder.register(Api, (scope) => scope.resolve(IBank));" },
  ]);
  expect([[...missing], [...optional.keys()]]).toEqual([[['IBank', ['Player.ts', 'Module.ts']]], ['ILyrics']]);
});
