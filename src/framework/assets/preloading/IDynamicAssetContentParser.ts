import { service } from '#core/di/service';
import type { DynamicAssetPackDto } from '../../api/assets/DynamicAssetPackDto';
import type { DynamicAssetPreloadingType } from '../../enums/DynamicAssetPreloadingType';
import type { DynamicAssetStructureType } from '../../enums/DynamicAssetStructureType';

/** One file to fetch ahead of its use. */
export class DynamicAssetPreloadItem {
  constructor(
    readonly name: string,
    readonly type: DynamicAssetPreloadingType,
    readonly url: string,
  ) {}
}

/** Tells which files of a pack are fetched ahead. A pack for which no parser is registered has none. */
export interface IDynamicAssetContentParser {
  readonly supportedDynamicAssetType: DynamicAssetStructureType;
  getContentItemsToBePreloaded(content: DynamicAssetPackDto): Promise<readonly DynamicAssetPreloadItem[]>;
}
export const IDynamicAssetContentParser = service<IDynamicAssetContentParser>('IDynamicAssetContentParser');
