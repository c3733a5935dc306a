import type { ThemedGame } from './themes';

const files = import.meta.glob<{ default?: { game?: ThemedGame } }>('../../src/machines/**/machine.standin.ts', {
  eager: true,
});

export interface Machine {
  /** The folder of its sources, with a slash at the end. */
  readonly folder: string;
  readonly game: ThemedGame;
}

/** Every machine that has a `machine.standin.ts`. */
export const machines: readonly Machine[] = Object.entries(files).flatMap(([file, { default: part }]) =>
  part?.game ? { folder: file.replace(/[^/]*$/, ''), game: part.game } : [],
);
checkIds(machines);

/** A copied machine that keeps the id of its model would take its place without a word. */
export function checkIds(all: readonly Machine[]) {
  const folders = new Map<number, string>();
  for (const { folder, game } of all) {
    const other = folders.get(game.id);
    if (other) throw new Error(`${other} and ${folder} both have the id ${game.id}; give one of them a free id`);
    folders.set(game.id, folder);
  }
}

/** The ids of the machines that have no number, by the name of their folder without "slot". */
export const namedMachineIds = () =>
  Object.fromEntries(
    machines.flatMap(({ folder, game }) => {
      const name = /\/slot([A-Z]\w*)\/$/.exec(folder)?.[1];
      return name ? [[name, game.id]] : [];
    }),
  );

/** Returns the game of a machine, or one with the plain theme for an id that has none. */
export const gameOf = (id: number | undefined): ThemedGame =>
  machines.find(({ game }) => game.id === id)?.game ?? { id: id ?? 0, name: 'Lucky Reels' };

/** Returns the id of the machine in whose folder of art a path lies: 105 for "game105/slot/scene.object". */
export function machineIdIn(path: string): number | undefined {
  const id = /(\d+)(?:_common|_portrait)?\/slot(?:\/|$)/.exec(path)?.[1];
  return id ? Number(id) : undefined;
}
