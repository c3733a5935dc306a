import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { ArgumentException } from '#core/errors';
import type { Machine } from '../framework/core/game/Machine';

const folders = import.meta.glob<Machine>('./slot*/machine.ts', { import: 'machine' });

/**
 * The loader of every machine, by its id, or by its name where it has no number: "TallSymbol" for the folder
 * "slotTallSymbol". A machine's code comes when it is first opened.
 */
export const machines = new Map(
  Object.entries(folders).map(([path, load]) => {
    const name = /slot(\w+)/.exec(path)![1]!;
    return [Number(name) || name, load];
  }),
);

/** A machine without a number has the id that the settings give its name. */
const loaderOf = (id: number, config: IDynamicConfig) =>
  machines.get(id) ??
  [...machines].find(([name]) => typeof name === 'string' && config.tryGetInt(`machines:ids:${name}`) === id)?.[1];

export const hasMachine = (id: number, config: IDynamicConfig) => !!loaderOf(id, config);

export async function loadMachineAsync(id: number, config: IDynamicConfig): Promise<Machine> {
  const load = loaderOf(id, config);
  if (!load) throw new ArgumentException(`There is no machine ${id}`);
  return load();
}
