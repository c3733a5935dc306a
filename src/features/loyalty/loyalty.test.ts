import { expect, test } from 'vitest';
import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { IQlmController } from '#app/services/IQlmController';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { playHost } from '#core/host/testing';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import { QlmStatusType } from '#framework/enums/QlmStatusType';
import { featureClient, featureServer } from '#test/features/featureClient';
import { startedClient, type StartOptions } from '#test/headlessClient';
import { openScope } from '#test/serverClient';
import { BottomPanelModule } from '../bottomPanel/BottomPanelModule';
import { loyalty } from '../common/loyalty/loyalty.standin';
import { ProfileModule } from '../profile/ProfileModule';
import { LoyaltyModule } from './LoyaltyModule';
import { QlmWelcomePopup } from './QlmWelcomePopupController';
import { GildmarkWidgetClient } from './widget/GildmarkWidgetClient';
import { GildmarkErrorCode, WidgetDataEvent } from './widget/widgetRecords';

async function open(options?: StartOptions) {
  const client = await startedClient({ ...options, modules: [new LoyaltyModule()] });
  await client.wait(1000);
  return { ...client, qlm: client.scope.resolve(IQlmController) };
}

test('a new status opens the page of the programme, and stands in while the programme is away', async () => {
  let opened = 0;
  playHost({ VXQ: { GildmarkPopup: { open: () => opened++ } } });
  const storage = new MemoryStorage();
  const first = await open({ storage });
  expect(first.qlm.getStatusPointsAmountForPurchase(9.99)).toBe(12);
  first.player.state(loyalty).points = 150;
  first.scope.resolve(IEventAggregator).sendMessage(new LobbyStageOnRunEvent());
  await first.wait(1000);
  expect({ opened, status: first.qlm.currentStatus }).toEqual({ opened: 1, status: QlmStatusType.Silver });
  first.game.dispose();

  first.server.faults.add({ kind: 'error', path: 'widgetData', times: 1 });
  const { qlm, wait } = await open({ storage, server: first.server });
  expect(qlm).toMatchObject({ isEnabled: false, currentStatus: QlmStatusType.Silver });
  await wait(31_000);
  expect({ opened, isEnabled: qlm.isEnabled }).toEqual({ opened: 1, isEnabled: true });
});

test('the welcome calls the player by a name that the server tells later', async () => {
  const server = featureServer();
  server.faults.add({ kind: 'late', path: 'profile', delay: 5000 });
  const modules = [new LoyaltyModule(), new BottomPanelModule(), new ProfileModule()];
  const { see, until } = await featureClient('Loyalty status', { server, modules });
  const { greeting } = (await see(QlmWelcomePopup)).nodes;
  expect(greeting.text).toBe('Hello, Guest!');
  await until(() => greeting.text === 'Hello, Guest 1001!', 'the name did not come');
});

test('news at the sign-in open the page of the programme as soon as it has answered', async () => {
  let opened = 0;
  playHost({ VXQ: { GildmarkPopup: { open: () => opened++ } } });
  const { scope, wait } = await startedClient({ modules: [new LoyaltyModule()] });
  const qlm = scope.resolve(IQlmController);
  scope.resolve(IEventAggregator).sendMessage(new LobbyStageOnRunEvent());
  expect(qlm.isEnabled).toBe(false);
  const opening = qlm.openQlmNativePopup();
  await wait(1000);
  await opening;
  expect(opened).toBe(1);
});

test('a purchase brings as many status points as the client promises', async () => {
  const { qlm, player } = await open();
  const booked = [2.99, 19.99].map((cost) => {
    const before = player.state(loyalty).points;
    player.world.features.tell('purchase', player, [], 1, cost);
    return player.state(loyalty).points - before;
  });
  expect(booked).toEqual([2.99, 19.99].map((cost) => qlm.getStatusPointsAmountForPurchase(cost)));
});

async function widgetAnswered(answer: Response, sessionId = 's') {
  const widget = openScope({ fetch: async () => answer }).create(GildmarkWidgetClient);
  const errors: unknown[] = [];
  widget.addEventListener(WidgetDataEvent.ERROR, ({ errorCode }) => errors.push(errorCode));
  await widget.init('https://loyalty.test', 'key', '1', sessionId, 'USD', 'web', 'en');
  return { widget, errors };
}

test.each([
  [GildmarkErrorCode.Maintenance, new Response('', { status: 503 }), 's'],
  [GildmarkErrorCode.RequestFailed, new Response('', { status: 404 }), 's'],
  [GildmarkErrorCode.ParsingFailed, new Response('{'), 's'],
  [GildmarkErrorCode.Refused, Response.json({ resultCode: 4 }), 's'],
  [GildmarkErrorCode.NoSession, Response.json({}), ''],
])('the widget client reports the error %i', async (code, answer, sessionId) => {
  expect((await widgetAnswered(answer, sessionId)).errors).toEqual([code]);
});

test.each([
  [false, 6],
  [true, 4],
])('running promotions combine (obsolete API: %s) to %i', async (isObsoleteAPI, expected) => {
  const promotion = (statusPointsMultiplier: number, startTime = 0) => ({
    type: 'SP_MULTIPLIER',
    startTime,
    endTime: 9e6,
    statusPointsMultiplier,
  });
  const promotions = [promotion(2), promotion(3), promotion(5, 8e6)];
  const { widget } = await widgetAnswered(Response.json({ timestamp: 1e6, isObsoleteAPI, promotions }));
  expect(widget).toMatchObject({
    statusPointsPromotionMultiplierSum: expected,
    rewardCreditsPromotionMultiplierSum: 1,
  });
});
