import { expect, test } from 'vitest';
import { StandInServer } from '../StandInServer';
import { quickFirstLevels, spinExperience } from './spinExperience';
import type { Table } from './Table';

test.each([10, 100, 500, 5000])('a bet of %i a line never brings people less at the next level', (lineBet) => {
  const server = new StandInServer();
  server.add(quickFirstLevels);
  const player = server.accounts.create();
  const points = Array.from({ length: 12 }, (_, before) => {
    player.level = before + 1;
    return spinExperience({ player, seat: { lineBet } } as Table);
  });
  expect(points).toEqual(points.toSorted((one, other) => one - other));
});
