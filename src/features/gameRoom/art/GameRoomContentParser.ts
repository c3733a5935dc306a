import { inject } from '#core/di/inject';
import {
  DynamicAssetPreloadItem,
  type IDynamicAssetContentParser,
} from '#framework/assets/preloading/IDynamicAssetContentParser';
import { DynamicAssetPreloadingType } from '#framework/enums/DynamicAssetPreloadingType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { IGameRoomAssetsProvider } from './GameRoomAssetsProvider';

/** The icon of the lobby's button is fetched ahead. */
export class GameRoomContentParser implements IDynamicAssetContentParser {
  readonly supportedDynamicAssetType = DynamicAssetStructureType.GameRoomMandatory;
  private readonly assets = inject(IGameRoomAssetsProvider);

  async getContentItemsToBePreloaded() {
    const { small = '' } = await this.assets.getLobbyIconModelAsync();
    return [new DynamicAssetPreloadItem('', DynamicAssetPreloadingType.Image, small)];
  }
}
