import { existsSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { checkIds } from '#standin/art/machines';
import { machines } from './machines';

test('every machine is played by the test of all machines', () => {
  const isTested = (id: number | string) => {
    const file = new URL(`slot${id}/machine.test.ts`, import.meta.url);
    return existsSync(file) && readFileSync(file, 'utf8').includes(`testMachine(${Number(id) || ''}`);
  };
  expect([...machines.keys()].filter((id) => !isTested(id))).toEqual([]);
});

test('an id that two machines use is an error that names both', () => {
  const of = (folder: string, id: number) => ({ folder, game: { id, name: 'Book of Tides' } });
  expect(() => checkIds([of('slot270/', 270), of('slotNew/', 901), of('slotTides/', 270)])).toThrow(
    'slot270/ and slotTides/ both have the id 270',
  );
});
