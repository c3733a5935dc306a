import { expect, test, vi } from 'vitest';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { GameAssetsDownloadedEvent } from '#framework/assets/assetEvents';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { IRemoteAssetsManager } from '#framework/assets/downloads/IRemoteAssetsManager';
import { MachineDownloadFinishEvent } from '#framework/assets/downloads/machineDownloadEvents';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { ILobbyService } from '#framework/services/lobby/ILobbyService';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { headlessClient } from '#test/headlessClient';
import { TestItem } from '#test/uiControls';
import { FirstLobbyRunPerSessionEvent } from '../lobby/lobbyEvents';
import { DynamicAssetBuilderFactory } from '../ui/resources/DynamicAssetBuilderFactory';

// Featured are 105, 237 and 349; new are 108, 317 and the locked 310.
test.each([
  [true, [317, 108, 349, 237, 105], [['Jackpot', true]]],
  [false, [], []],
])('automatic downloads %s: the machines %j', async (isOn, expected, jackpots) => {
  const packages = { isDownloaded: () => false, downloadOrPrioritize: vi.fn() };
  const { scope, player, game, wait } = await headlessClient((builder) =>
    builder.register(IRemoteAssetsManager, () => packages),
  );
  vi.spyOn(game.platform.transport, 'downloadAsync').mockResolvedValue({ status: 200, data: new ArrayBuffer(1) });
  const bus = scope.resolve(IEventAggregator);
  const finished: number[] = [];
  bus.addListener(
    {
      handle: handles(
        {},
        on(MachineDownloadFinishEvent, ({ gameIds }) => finished.push(...gameIds)),
      ),
    },
    true,
  );
  player.switchFeature(FeatureType.MachinesAutoDownload, isOn);
  await scope.resolve(IFeaturesChecker).getFeatureStatusesAsync();
  await scope.resolve(ILobbyService).getGamesInfoAsync();

  bus.sendMessage(new FirstLobbyRunPerSessionEvent());
  await wait(300);
  expect(finished).toEqual([]);
  bus.sendMessage(new GameAssetsDownloadedEvent());
  await wait(1000);
  expect([finished, packages.downloadOrPrioritize.mock.calls]).toEqual([expected, jackpots]);
});

test('a control is dressed from its key, and from the fallback key where that lacks something', async () => {
  const { scope, server, play } = await headlessClient();
  server.add(
    assetPack('Winter', { Art: ['Object', { top: { title: 'Snow', star1: '/assets/a.png' } }] }),
    assetPack('Plain', {
      Art: ['Object', { top: { title: 'Plain', star2: '/assets/b.png' } }],
      Jingle: ['Object', { ogg: '/assets/jingle.png' }],
    }),
  );
  const builder = scope
    .resolve(DynamicAssetBuilderFactory)
    .create(TestItem, 'Winter')
    .withFallbackAssetKey('Plain')
    .withText(['Art', 'top', 'title'], ({ nodes }, text) => (nodes.count.text = text!))
    .withSound('Jingle', ({ nodes }, sound) => nodes.inner.addChild(Object.assign(sound!, { id: 'jingle' })))
    .withImageList(['Art', 'top', 'star{0}'], 1, 2, ({ nodes }, images) => {
      for (const [index, image] of images) nodes.inner.addChild(Object.assign(image!, { id: `picture${index}` }));
    });
  const { nodes } = (await play(builder.buildAsync())).value;
  expect([nodes.count.text, ...nodes.inner.children.slice(-3).map(({ id }) => id)]).toEqual([
    'Snow',
    'jingle',
    'picture1',
    'picture2',
  ]);
});

test('a feature whose packages are not listed is ready as soon as its switch is on', async () => {
  class MazeAssetsChecker extends AssetsCheckerBase {
    readonly neededRemoteAssets = [RemoteAssetsType.Jackpot];
  }
  class MazeGate extends featureGate({ assets: MazeAssetsChecker }) {}
  const { scope } = await headlessClient((builder) => builder.registerType(MazeAssetsChecker));
  const gate = scope.create(MazeGate);
  gate.hurry();
  expect(gate.isFeatureReady).toBe(true);
});
