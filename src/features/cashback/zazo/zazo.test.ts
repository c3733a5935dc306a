import { expect, test } from 'vitest';
import { GameResumedEvent } from '#app/stages/stageEvents';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { MINUTE } from '#core/dates';
import { chest } from '#framework/api/rewards/BundlesApi.standin';
import { PaymentType } from '#framework/enums/PaymentType';
import { SlotEventsWin } from '#machines/framework/core/messages/slotMessages';
import { intoMachine } from '#standin/features';
import { client, testClients } from '#test/clientRows';
import { featureClient } from '#test/features/featureClient';
import { CashbackWheelStatusType } from '../../common/cashback/zazoRecords';
import { paymentPage } from '../../common/payments/pages/PaymentPageApi.standin';
import { CashbackModule } from '../CashbackModule';
import { ZazoEarlyPaymentPagePopup } from './popups/zazoContents';
import { ZazoTeaserUiControl } from './teaser/ZazoTeaserUiControl';
import { startZazo, zazoWheel } from './zazo.standin';
import { ZazoService } from './ZazoApi';
import { ZazoModule } from './ZazoModule';

testClients([
  client(
    ZazoService,
    {
      getZazoWheelState: [[], { status: CashbackWheelStatusType.SPIN_AVAILABLE, accumulatedWedges: [{ amount: 500 }] }],
      spinAsync: [['spin'], { status: CashbackWheelStatusType.SPUN, spinResult: { winAmount: 500 } }],
      collectAsync: [['collect'], { status: CashbackWheelStatusType.Inactive }],
    },
    (player) => {
      startZazo(player, [500]);
      player.state(zazoWheel).isPaid = true;
    },
  ),
]);

const start = (name?: string) => featureClient(name, { modules: [new CashbackModule(), new ZazoModule()] });
const spin = { machineId: 900, totalBet: 100, win: 700, isFree: false };
const tutorial = 'ZazoTutorial.closeBtn';
const welcome = [...intoMachine, tutorial, 'ZazoWelcomePopup.okBtn'] as const;

test.each([undefined, 'spin', 'collect'])('a bought spin pays once (lost answer: %s)', async (path) => {
  const { walk, player, server, wait, shownCoins, takeErrors } = await start('Zazo');
  const before = player.coins;
  await walk([...welcome, 'ZazoTeaser.zazoBtn', 'ZazoEarlyPaymentPagePopup.buyBtn', { see: 'ZazoSpinPopup' }]);
  if (path) server.faults.add({ kind: 'cut', path: `zazo/${path}`, times: 1 });
  await walk(['ZazoSpinPopup.spinBtn']);
  if (path === 'spin') await walk(['GenericPopup.okBtn', 'ZazoSpinPopup.spinBtn']);
  await walk([{ see: 'ZazoCollectPopup' }]);
  const { rewardAmount } = player.state(zazoWheel).spinResult!;
  await walk(['ZazoCollectPopup.collectBtn']);
  if (path === 'collect') await walk(['GenericPopup.okBtn', 'ZazoCollectPopup.collectBtn']);
  await wait(5000);
  if (path) takeErrors();
  const gain = 100_000 + rewardAmount;
  expect({ booked: player.coins - before, shown: shownCoins() - before }).toEqual({ booked: gain, shown: gain });
});

test('the gifts of a spin that brings no coins stand in the middle', async () => {
  const { walk, see, server } = await start('Zazo');
  server.add(paymentPage({ sells: PaymentType.ZazoEarly }, [[1.99, chest(1)]]));
  await walk([...welcome, 'ZazoTeaser.zazoBtn']);
  const { coinsText, rewardIconsHolder, buyBtn } = (await see(ZazoEarlyPaymentPagePopup)).nodes;
  const [icons, button] = [rewardIconsHolder, buyBtn].map((node) => Math.round(node.getWorldCenterPosition().x));
  expect([coinsText.text, icons]).toEqual(['', button]);
});

test('wins fill the wheel, and she leaves when nobody buys it', async () => {
  const { walk, see, wait, until, scope, player, isSeen } = await start();
  startZazo(player, [500], 5 * MINUTE);
  await walk(welcome);
  const teaser = await see(ZazoTeaserUiControl);
  const { wheel, coins } = teaser.nodes;
  player.spun(spin);
  player.spun(spin);
  await wait(500);
  // The wins are no news before the machine has told them.
  expect(wheel.isInState('Wedges1')).toBe(true);
  scope.resolve(IEventAggregator).sendMessage(new SlotEventsWin(spin.win));
  await until(() => coins.some(({ visible }) => visible));
  await until(() => wheel.isInState('Wedges2'));
  await until(() => wheel.isInState('Wedges3'));
  // A bubble opens nothing while the wheel has free places; only her own button does.
  teaser.showBubble('DontMissOut');
  await walk(['ZazoTeaser.bubbleBtn', 'ZazoTeaser.zazoBtn', 'ZazoPeekAtWinsPopup.okBtn']);
  await wait(5 * MINUTE);
  await walk(['ZazoTeaser.zazoBtn', { see: 'ZazoPaymentPagePopup' }, 'ZazoPopupScreen.closeBtn']);
  await walk(['ZazoAreYouSurePopup.exitBtn']);
  await wait(11 * MINUTE);
  expect(teaser.isDisposed || !isSeen(teaser.rootNode)).toBe(true);
});

test('a win that comes while her wheel is read again stands on it once', async () => {
  const { walk, see, wait, scope, player, server } = await start();
  startZazo(player, [500]);
  await walk(welcome);
  const { wheel } = (await see(ZazoTeaserUiControl)).nodes;
  const events = scope.resolve(IEventAggregator);
  server.faults.add({ kind: 'lost', path: 'zazo-wheel-state', times: 1 });
  events.sendMessage(new GameResumedEvent());
  await wait(1000);
  player.spun(spin);
  await wait(10_000);
  events.sendMessage(new SlotEventsWin(spin.win));
  await wait(5000);
  expect(wheel.isInState('Wedges2')).toBe(true);
});

test('the look at her wheel stays for a player who comes back to the game, and goes with her time', async () => {
  const { walk, wait, hands, scope, player } = await start();
  startZazo(player, [500], 5 * MINUTE);
  await walk([...welcome, 'ZazoTeaser.zazoBtn', { see: 'ZazoPeekAtWinsPopup' }]);
  scope.resolve(IEventAggregator).sendMessage(new GameResumedEvent());
  await wait(2000);
  const stayed = await hands.sees('ZazoPeekAtWinsPopup');
  await wait(5 * MINUTE);
  expect([stayed, await hands.sees('ZazoPeekAtWinsPopup')]).toEqual([true, false]);
});

test('a spin that was paid for outlives her time, and waits in the next machine', async () => {
  const { walk, player, wait } = await start();
  startZazo(player, [500], MINUTE);
  player.state(zazoWheel).isPaid = true;
  await wait(20 * MINUTE);
  await walk([...intoMachine, tutorial, 'ZazoSpinPopup.spinBtn', 'ZazoCollectPopup.collectBtn']);
  await wait(3000);
  expect(player.state(zazoWheel).isPaid).toBe(false);
});
