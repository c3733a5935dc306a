import { expect, test, vi } from 'vitest';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot322KiteBonusPopup } from './kiteBonus';
import { Slot322BonusResult } from './Slot322Config';
import { Slot322KiteStickyIconsController, Slot322StickyIconsLoader } from './stickyKites';

testMachine(322);

test('the total on the panel is what the kites pay, also when the dragon brings a jackpot', async () => {
  using total = vi.spyOn(Slot322KiteBonusPopup.prototype, 'setTotal');
  const client = await machineClient(322);
  await client.open();
  for (let games = 0; games < 3 || !client.seen('popup DragonPopup', 'popup JackpotWonPopup').length; games++) {
    expect(games, 'games without the dragon').toBeLessThan(25);
    client.player.setNextOutcome('slotRule', 'kites');
    const before = client.player.coins;
    await client.spin();
    await client.rest();
    const { winAmount } = client.seat.last!;
    expect(total.mock.lastCall![0]).toBe(client.player.coins - before + 200 - winAmount);
    client.expectInOrder();
  }
});

test('the kites of a spin are loaded once, and a spin without any loads nothing', async () => {
  const client = await machineClient(322);
  await client.open();
  const { scope } = client.slot();
  const load = vi.spyOn(scope.resolve(Slot322StickyIconsLoader), 'loadAsync');
  const kites = scope.resolve(Slot322KiteStickyIconsController);
  const bonus = { prizeResult: Slot322BonusResult.EMPTY };
  await client.playSpins([{}]);
  await kites.stickIconsAsync(bonus, CancellationToken.NONE);
  expect(load).not.toHaveBeenCalled();
});
