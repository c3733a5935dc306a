import type { Module } from '#core/di/ContainerBuilder';

export type ModuleFile = Readonly<Record<string, new () => Module>>;

/** The modules of files that are found by their names. What else such a file exports would be taken for one too. */
export const modulesIn = (files: Readonly<Record<string, ModuleFile>>) =>
  Object.entries(files).flatMap(([path, file]) =>
    Object.entries(file).map(([name, type]) => {
      if (typeof type.prototype?.load === 'function') return type;
      throw new TypeError(`${path} exports "${name}", which is no module; move it to a file of its own`);
    }),
  );
