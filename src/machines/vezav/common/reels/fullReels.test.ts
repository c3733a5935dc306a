import { expect, test } from 'vitest';
import { shownIcons } from '#test/machines/MachineWatcher';
import { machineClient } from '#test/playMachine';

test.each([
  { id: 248, rule: 'socks', going: [11, 12, 13] },
  { id: 253, rule: 'holdAndSpin', going: [11] },
  { id: 269, rule: 'stickyChips', going: [11] },
  { id: 278, rule: 'holdAndSpin', going: [15] },
  { id: 280, rule: 'coinReSpins', going: [11] },
  { id: 290, rule: 'growingBoard', going: [12] },
  { id: 317, rule: 'holdAndSpin', going: [11] },
  { id: 336, rule: 'holdAndSpin', going: [10] },
  { id: 348, rule: 'holdAndSpin', going: [11] },
  { id: 349, rule: 'holdAndSpin', going: [11] },
  { id: 354, rule: 'holdAndSpin', going: [11] },
  { id: 356, rule: 'slots', going: [11] },
  { id: 366, rule: 'holdAndSpin', going: [11] },
  { id: 367, rule: 'holdAndSpin', going: [11] },
])('after the re-spins of machine $id its reels are full, also when it is opened again', async (row) => {
  const client = await machineClient(row.id);
  await client.open();
  client.player.setNextOutcome('slotRule', row.rule);
  await client.spin();
  await client.rest();
  const left = () =>
    shownIcons(client.slot())
      .flat(2)
      .filter((icon) => row.going.includes(icon));
  expect([client.answers() > 1, left()]).toEqual([true, []]);
  await client.open();
  expect(left()).toEqual([]);
});
