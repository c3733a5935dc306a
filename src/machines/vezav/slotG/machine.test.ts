import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { lineWin, machineClient } from '#test/playMachine';

testMachine(940);

test('the footer adds up the falls of a spin, also after a reload and when it has won free spins', async () => {
  const client = await machineClient(940);
  await client.open();
  const winText = () => client.slot().footer.slotFooter!.winText.text;
  const fall = (winAmount: number, collapsingWinAmount: number) => ({
    ...lineWin(client.rules, winAmount),
    isCollapsing: true,
    reSpinCount: 1,
    collapsingWinAmount,
  });
  const end = { isCollapsing: false, collapsingWinAmount: 70 };

  client.load([fall(30, 30), fall(40, 70), end]);
  await client.spin();
  await client.start();
  await client.rest();
  expect(winText()).toBe('70');
  await client.open();
  expect(winText()).toBe('70');

  const answers = client.load([
    { ...fall(30, 30), scatter: true, freeSpins: 1, totalFreeSpins: 1 },
    fall(40, 70),
    end,
    {},
  ]);
  await client.spin();
  await client.playUntil(() => client.answers() === answers - 1 && winText() === '70', 'the falls did not add up');
  await client.playUntil(() => client.answers() === answers, 'the free spin did not begin');
  expect(winText()).toBe('0');
  await client.rest();
  client.expectInOrder();
});
