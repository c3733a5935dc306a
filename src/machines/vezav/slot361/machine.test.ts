import { expect, test, vi } from 'vitest';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { lineWin, machineClient } from '#test/playMachine';
import { PaytableIconValueProvider } from '../common/cashIcons/pricedCashIcons';

// Its service has no route for re-spins.
testMachine(361, { without: ['re-spins', 're-spins on the last free spin', 'free spins with re-spins'] });

test('a full chest unlocks the coins in sight, then begins anew', async () => {
  const client = await machineClient(361);
  const chest = () => client.seen('node chest_left').at(-1);
  await client.open();
  client.player.setNextOutcome('slotRule', 'progress10');
  await client.spin();
  await client.playUntil(() => client.seen('node frame_glow').length > 0, 'nothing was unlocked');
  const { gameEnvironment } = client.slot();
  const shown = gameEnvironment.reelEngines.slice(1).map((engine) => engine.getShownIcon(0, 0));
  const coins = client.seat.last!.viewReels.flat().map((icon) => (icon >= 16 && icon <= 19 ? icon + 20 : icon));
  expect(shown).toEqual(coins);
  expect(chest()).toBe('node chest_left chest_6_unfold');
  await client.rest();
  client.expectInOrder();
  expect(
    gameEnvironment.slotScene.findByIdAs(ControlNode, 'chest_left')!.isInState('chest_6_unfold'),
    'it shines on',
  ).toBe(true);

  await client.playSpins(1);
  expect(chest()).toBe('node chest_left chest_1');
});

test('the win box shows the last win when the machine opens again', async () => {
  const client = await machineClient(361);
  await client.open();
  await client.playSpins((game) => [lineWin(game, 400)]);
  await client.open();
  expect(client.slot().footer.winCounter.currentTotalWin).toBe(400);
});

test('coins that the server prices per line show and count the same amount', async () => {
  const client = await machineClient(361);
  const bowls = client.rules.rules.find(({ name }) => name === 'bowls')!;
  const start = bowls.start!.bind(bowls);
  using _ = vi.spyOn(bowls, 'start').mockImplementation((table, answer) => {
    start(table, answer);
    answer.scatIcons = [{ iconId: 16, value: 2 * client.rules.lineCount }];
  });
  await client.open();
  const { scope, gameEnvironment } = client.slot();
  const amount = 2 * gameEnvironment.betManager.totalFeatureValue;
  const coin = gameEnvironment.iconModel.icon(16, false)!.findByIdAs(TextRendererNode, 'price_txt')!;
  expect([coin.text, scope.resolve(PaytableIconValueProvider).getIconValue(16)]).toEqual([String(amount), amount]);
});
