import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(318);

test('the free spins that the player has chosen are announced', async () => {
  const client = await machineClient(318);
  await client.open();
  client.player.setNextOutcome('slotRule', 'freeSpins');
  await client.spin();
  await client.rest();
  const popups = ['popup Slot307ChoicePopup', 'popup FreeSpinsStartMessage', 'popup Slot307FreeSpinsPopup'] as const;
  expect(client.seen(...popups)).toEqual([popups[0], `${popups[1]} 12`, popups[2]]);
  client.expectInOrder();
});
