import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { DynamicArtAssetsDto } from '#framework/api/assets/DynamicAssetPackDto';
import { featureArt, items, table, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { GameRoomDynamicAssetsException } from '../data/gameRoomErrors';
import {
  GameRoomIconStateArtModel,
  GameRoomLobbyArtModel,
  MiniGameAssetsModel,
  MiniGameIconsArtModel,
} from './gameRoomArtRecords';

const pictures = DynamicAssetKey.GameRoomMiniGamesIcons;

/** Reads the art and the tables of the room. Each screen has its own, and disposes it. */
export class GameRoomAssetsProvider extends featureArt(
  { key: DynamicAssetKey.GameRoom, error: GameRoomDynamicAssetsException },
  {
    getLobbyIconModelAsync: items('Art_LobbyIcons', GameRoomLobbyArtModel),
    getIconStatesModelAsync: items('Art_GameRoomIconStates', GameRoomIconStateArtModel),
    getTutorialImageAssetsAsync: texts('Art_Tutorial'),
    getMiniGameAssetsAsync: table('Config_MiniGameAssets', MiniGameAssetsModel),
    readInboxArtAsync: texts('Art_GameRoomInbox'),
  },
) {
  async getInboxBackgroundAsync(token?: CancellationToken): Promise<string> {
    const address = (await this.readInboxArtAsync(token)).get('bg');
    return (
      address ??
      fail(`The dynamic assets for key ${DynamicAssetKey.GameRoom} with name Art_GameRoomInbox are not configured.`)
    );
  }

  async getDynamicArtModelAsync(name: string, token?: CancellationToken): Promise<unknown> {
    return this.readItemsAsync(DynamicAssetKey.GameRoom, name, token);
  }

  async loadMiniGameIconAssetsAsync(gameId: number, token?: CancellationToken): Promise<MiniGameIconsArtModel> {
    return new MiniGameIconsArtModel(await this.readItemsAsync(pictures, `Art_${gameId}`, token));
  }

  async loadMiniGameAvailableIconAsync(gameId: number, holder: ContainerNode, token?: CancellationToken) {
    const { available } = await this.loadMiniGameIconAssetsAsync(gameId, token);
    if (!available) fail(`Can't find the available image for game id ${gameId} for key ${pictures}`);
    await this.loadImageAsync(available, holder, token);
  }

  async loadMiniGameComingSoonIconAsync(gameId: number, holder: ContainerNode, token?: CancellationToken) {
    const { comingSoon } = await this.loadMiniGameIconAssetsAsync(gameId, token);
    if (!comingSoon) fail(`Can't find the coming soon image for game id ${gameId} for key ${pictures}`);
    await this.loadImageAsync(comingSoon, holder, token);
  }

  private async readItemsAsync(key: DynamicAssetKey, name: string, token?: CancellationToken): Promise<unknown> {
    const { items: read } = await this.getObjectAsync(DynamicArtAssetsDto, key, name, token);
    return read ?? fail(`The dynamic assets for ${name} are not configured.`);
  }
}
export { GameRoomAssetsProvider as IGameRoomAssetsProvider };

function fail(message: string): never {
  throw new GameRoomDynamicAssetsException(message);
}
