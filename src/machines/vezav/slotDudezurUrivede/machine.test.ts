import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(933);

test('both its bonus games open, and are paid', async () => {
  const client = await machineClient(933);
  await client.open();
  const wheel = 'DudezurUrivedeWheelBonus';
  const pick = 'DudezurUrivedePickBonus';
  const opened = new Set<string>();
  for (let games = 0; opened.size < 2; games++) {
    expect(games, 'games of one kind').toBeLessThan(15);
    client.player.setNextOutcome('slotRule', 'externalBonus');
    await client.spin();
    await client.rest();
    const [game] = client.seat.last!.features.filter(({ triggerType }) => triggerType === 'EXTERNAL_BONUS_GAME');
    opened.add((game!.values[0] as { gameType: string }).gameType);
    client.expectInOrder();
  }
  expect([...opened].sort()).toEqual([pick, wheel]);
});
