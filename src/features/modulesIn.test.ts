import { expect, test } from 'vitest';
import { modulesIn } from './modulesIn';

test('a module file that exports something else is named', () => {
  class MazeModule {
    load() {}
  }
  expect(modulesIn({ './maze/MazeModule.ts': { MazeModule } })).toEqual([MazeModule]);
  const files = { './maze/MazeModule.ts': { MazeModule, MazeService: class {} as typeof MazeModule } };
  expect(() => modulesIn(files)).toThrow('./maze/MazeModule.ts exports "MazeService"');
});
