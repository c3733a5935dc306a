import { afterEach, expect, test, vi } from 'vitest';
import { DynamicConfig } from '#core/config/DynamicConfig';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { CoreModule } from '#core/CoreModule';
import { LifetimeScope } from '#core/di/LifetimeScope';
import type { Token } from '#core/di/service';
import { IDeviceStorage, MemoryStorage } from '#core/storage/IDeviceStorage';
import { StorageModule } from '#core/storage/StorageModule';
import { Event } from '#net/eventstream/Event';
import { IEventSender } from '#net/eventstream/IEventSender';
import { HttpClientModule } from '#net/http/HttpClientModule';
import { StandInServer } from '#standin/StandInServer';
import { inAppMessages } from '../api/inapp/InAppsApi.standin';
import { ApiModule } from '../api/pipeline/ApiModule';
import { ApiSessionInfo } from '../api/pipeline/ApiSessionInfo';
import { CloudUserSettings } from '../enums/CloudUserSettings';
import { InAppEvents } from '../enums/InAppEvents';
import { MessageType } from '../enums/MessageType';
import { INetworkStatusMonitor, NetworkConnection } from './connection/NetworkStatusMonitor';
import { ISessionValidationController } from './connection/SessionValidationController';
import { receivedEvents } from './eventstream/EventStreamApi.standin';
import { FrameworkServicesModule } from './FrameworkServicesModule';
import { IInAppDataProvider } from './inapp/InAppDataProvider';
import { INotificationsSettings } from './notifications/INotificationsSettings';
import { PlayerServicesLoader } from './PlayerServicesLoader';
import { SessionManager } from './session/SessionManager';
import { SessionModule } from './session/SessionModule';
import { IGameSettings } from './settings/GameSettings';
import { IUserSettingProvider } from './settings/IUserSettingProvider';
import { UserSettings } from './settings/UserSettings';
import { ISegmentationClientController } from './switches/SegmentationClientController';
import { ITutorialController } from './tutorials/ITutorialController';
import { offerTutorial } from './tutorials/TutorialsApi.standin';

const clients: LifetimeScope[] = [];

/** One player with one device, whose client can be started any number of times. */
function openGame() {
  const server = new StandInServer();
  const player = server.accounts.create();
  const device = new MemoryStorage();
  vi.stubGlobal('fetch', server.fetch);

  async function startAsync() {
    const client = new LifetimeScope('client', (builder) => {
      const api = new ApiModule().setBaseUrl('http://game.test/api/');
      const modules = [new CoreModule(), new StorageModule(), new HttpClientModule(), new SessionModule(), api];
      for (const module of [...modules, new FrameworkServicesModule()]) builder.registerModule(module);
      builder.register(IDeviceStorage, () => device);
      builder.register(IDynamicConfig, () => new DynamicConfig([], { gates: { half: 50, none: 0 } }));
    });
    clients.push(client);
    client.resolve(SessionManager).session = Object.assign(new ApiSessionInfo(), server.accounts.openSession(player));
    await client.resolve(PlayerServicesLoader).loadAsync();
    return <T>(token: Token<T>) => client.resolve(token);
  }
  return { server, player, startAsync };
}

afterEach(() => {
  for (const client of clients.splice(0)) client.dispose();
  vi.unstubAllGlobals();
});

test('a player who comes back finds the settings of the device and of the server', async () => {
  const { server, player, startAsync } = openGame();
  const first = await startAsync();
  const installed = new Date(1_700_000_000_000);
  Object.assign(first(UserSettings), { installationDate: installed, guid: 'abc' });
  first(INotificationsSettings).isEnabled = false;
  expect(first(ISegmentationClientController).getClientPercent()).toBe(23);
  first(UserSettings).guid = undefined;
  first(IUserSettingProvider).put(CloudUserSettings.RecommendedMachineSetDate, installed);
  await vi.waitFor(() => expect(JSON.stringify(player.account.state)).toContain('RecommendedMachineSetDate'));

  const second = await startAsync();
  expect(second(UserSettings)).toMatchObject({
    installationDate: installed,
    notificationsEnabled: false,
    soundsEnabled: true,
    guid: undefined,
  });
  expect(second(IUserSettingProvider).get(Date, CloudUserSettings.RecommendedMachineSetDate)).toEqual(installed);
  const gates = ['gates:half', 'gates:none', 'gates:unknown'].map((path) =>
    second(ISegmentationClientController).isFeatureEnabled(path),
  );
  expect([second(ISegmentationClientController).getClientPercent(), ...gates]).toEqual([23, true, false, false]);
  expect([second(IGameSettings).isLoaded, server.unanswered.size]).toEqual([true, 0]);
});

test('a tutorial goes on where it was left, and pays once', async () => {
  const { player, startAsync } = openGame();
  const { coins } = player;
  offerTutorial(player, 'Pet', [0, 500]);
  await (await startAsync())(ITutorialController).proceedTutorialStepAsync('Pet');

  const tutorials = (await startAsync())(ITutorialController);
  expect([tutorials.isTutorialAvailable('Pet'), (await tutorials.nextTutorialStepAsync('Pet'))?.stepNumber]).toEqual([
    true,
    2,
  ]);
  expect((await tutorials.proceedTutorialStepAsync('Pet'))?.stepRewardResults).toMatchObject([{ result: '500' }]);
  expect(await tutorials.proceedTutorialStepAsync('Pet')).toBeUndefined();
  await Promise.all([tutorials.updateAvailableTutorialsAsync(), tutorials.updateAvailableTutorialsAsync()]);
  expect([tutorials.isTutorialAvailable('Pet'), tutorials.updateInProgressTask, player.coins]).toEqual([
    false,
    undefined,
    coins + 500,
  ]);
});

test('in-app messages come for their event unless they have expired, and analytics events arrive', async () => {
  const { player, startAsync } = openGame();
  const { Chase, VipCenter } = InAppEvents;
  player
    .state(inAppMessages)
    .push(
      { id: 1, eventType: Chase, data: { type: MessageType.NewsFeed } },
      { id: 2, eventType: Chase, expiration: Date.now() - 1000 },
      { id: 3, eventType: VipCenter },
    );
  const client = await startAsync();
  expect(await client(IInAppDataProvider).getInnAppsAsync(Chase)).toMatchObject([
    { id: 1, data: { type: MessageType.NewsFeed } },
  ]);
  await client(IEventSender).sendAsync([new Event('spin').with('bet', 100)]);
  expect(player.state(receivedEvents)).toEqual([{ event_name: 'spin', bet: 100 }]);
});

test('requests tell whether the network is there and the session valid', async () => {
  const { server, player, startAsync } = openGame();
  const client = await startAsync();
  const failAsync = () => expect(client(ITutorialController).nextTutorialStepAsync('Pet')).rejects.toThrow();
  const read = () => [
    client(INetworkStatusMonitor).status.connection,
    client(ISessionValidationController).isSessionValid,
  ];

  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  await failAsync();
  expect(read()).toEqual([NetworkConnection.NONE, true]);

  vi.stubGlobal('fetch', server.fetch);
  server.accounts.expireSession(player);
  await failAsync();
  expect(read()).toEqual([NetworkConnection.NON_METERED, false]);
});
