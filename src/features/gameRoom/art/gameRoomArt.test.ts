import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { artItems, assetPack } from '#framework/api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { headlessClient } from '#test/headlessClient';
import { GameRoomModule } from '../GameRoomModule';
import { GameRoomAssetsProvider } from './GameRoomAssetsProvider';

async function provider() {
  const { scope, server, game, play } = await headlessClient(new GameRoomModule());
  server.add(
    assetPack(DynamicAssetKey.GameRoom, { Art_GameRoomInbox: artItems({ title: 'Tokens' }) }),
    assetPack(DynamicAssetKey.GameRoomMiniGamesIcons, { Art_7: artItems({ bg: '  ' }), Art_8: artItems({ na: 5 }) }),
  );
  return { art: scope.resolve(GameRoomAssetsProvider), holder: new ContainerNode(game), play };
}
type Provided = Awaited<ReturnType<typeof provider>>;

test.each<[what: string, ask: (provided: Provided) => Promise<unknown>, text: string]>([
  [
    'the background of the inbox',
    ({ art }) => art.getInboxBackgroundAsync(),
    'key GameRoom with name Art_GameRoomInbox are not',
  ],
  [
    'the icon of an unknown game',
    ({ art, holder }) => art.loadMiniGameAvailableIconAsync(9, holder),
    'Asset Name Art_9 from',
  ],
  [
    'an icon without an address',
    ({ art, holder }) => art.loadMiniGameAvailableIconAsync(8, holder),
    'available image for game id 8',
  ],
  [
    'a game that comes soon',
    ({ art, holder }) => art.loadMiniGameComingSoonIconAsync(7, holder),
    'coming soon image for game id 7',
  ],
])('%s that is not published fails and says what lacks', async (_what, ask, text) => {
  const provided = await provider();
  await expect(provided.play(ask(provided))).rejects.toThrow(text);
});

test('a blank address shows no picture, and a package that nobody lists is not downloaded', async () => {
  const { art, holder, play } = await provider();
  await play(art.loadMiniGameAvailableIconAsync(7, holder));
  expect(holder.children).toEqual([]);
  expect((await play(art.downloadDynamicResourceAsync('GameRoomMiniGames', 'Nowhere'))).value).toBe(false);
  expect(await art.loadMiniGameIconAssetsAsync(8)).toEqual({ available: undefined, comingSoon: '5' });
});
