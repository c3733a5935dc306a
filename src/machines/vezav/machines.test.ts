import { existsSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { machines } from './machines';

test('every machine is played by the test of all machines', () => {
  const isTested = (id: number | string) => {
    const file = new URL(`slot${id}/machine.test.ts`, import.meta.url);
    return existsSync(file) && readFileSync(file, 'utf8').includes(`testMachine(${Number(id) || ''}`);
  };
  expect([...machines.keys()].filter((id) => !isTested(id))).toEqual([]);
});
