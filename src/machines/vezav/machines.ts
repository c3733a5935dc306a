import { ArgumentException } from '#core/errors';
import type { Machine } from '../framework/core/game/Machine';

const folders = import.meta.glob<Machine>('./slot*/machine.ts', { import: 'machine' });

/** The loader of every machine, by its id. A machine's code comes when it is first opened. */
export const machines = new Map(Object.entries(folders).map(([path, load]) => [Number(/\d+/.exec(path)![0]), load]));

export const hasMachine = (id: number) => machines.has(id);

export async function loadMachineAsync(id: number): Promise<Machine> {
  const load = machines.get(id);
  if (!load) throw new ArgumentException(`There is no machine ${id}`);
  return load();
}
