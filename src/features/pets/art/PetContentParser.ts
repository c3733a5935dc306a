import type { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';

/** Nothing of the pets' pack is fetched ahead. */
export class PetContentParser implements IDynamicAssetContentParser {
  readonly supportedDynamicAssetType = DynamicAssetStructureType.Pet;

  async getContentItemsToBePreloaded() {
    return [];
  }
}
