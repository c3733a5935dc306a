import type { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';

/** Nothing of the coin pusher's art is fetched ahead. */
export class DavaZiridContentParser implements IDynamicAssetContentParser {
  readonly supportedDynamicAssetType = DynamicAssetStructureType.DavaZirid;

  async getContentItemsToBePreloaded() {
    return [];
  }
}
