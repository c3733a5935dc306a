import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { DynamicAssetPreloadingType } from '../../enums/DynamicAssetPreloadingType';
import { type AssetKey, IDynamicAssetsService } from '../dynamic/DynamicAssetsService';

/** Files of one type to fetch ahead, with their addresses by name. */
export interface PreparedAssets {
  readonly preloadingType: DynamicAssetPreloadingType;
  readonly urls: ReadonlyMap<string, string>;
}

/** Lists what a machine fetches ahead from one item of its pack. */
export interface IDynamicAssetsPreparer {
  readonly preloadingType: DynamicAssetPreloadingType;
  prepareAssetsAsync(key: AssetKey, name: string): Promise<PreparedAssets[]>;
}
export const IDynamicAssetsPreparer = service<IDynamicAssetsPreparer>('IDynamicAssetsPreparer');

export class SlotDynamicAssetsImageProvider implements IDynamicAssetsPreparer {
  readonly preloadingType: DynamicAssetPreloadingType = DynamicAssetPreloadingType.Image;
  private readonly dynamicAssetsService = inject(IDynamicAssetsService);

  /** Of a name that stands in two groups, the later address counts. */
  async prepareAssetsAsync(key: AssetKey, name: string): Promise<PreparedAssets[]> {
    const groups = [...((await this.dynamicAssetsService.getJsonItemGroupsAsync(key, name))?.values() ?? [])];
    return [{ preloadingType: this.preloadingType, urls: new Map(groups.flatMap((group) => [...group])) }];
  }
}
