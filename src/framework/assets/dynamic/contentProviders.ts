import { service } from '#core/di/service';
import { Logger } from '#core/logging/Logger';
import type { Type } from '#core/records/fields';
import { JsonConvert } from '#core/records/JsonConvert';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { fromResult } from '#core/tasks/tasks';
import { type DynamicAssetItemDto, DynamicAssetItemType } from '../../api/assets/DynamicAssetPackDto';

/** Turns the items of one type into what callers ask for. */
export interface IDynamicAssetContentProvider {
  canProvide(contentType: Type, itemType: DynamicAssetItemType): boolean;
  provide(contentType: Type, item: DynamicAssetItemDto, token?: CancellationToken): Promise<unknown>;
}
export const IDynamicAssetContentProvider = service<IDynamicAssetContentProvider>('IDynamicAssetContentProvider');

const dataAsText = (accepted: DynamicAssetItemType): new () => IDynamicAssetContentProvider =>
  class {
    canProvide(contentType: Type, itemType: DynamicAssetItemType) {
      return contentType === String && itemType === accepted;
    }

    provide(_contentType: Type, { data }: DynamicAssetItemDto) {
      return fromResult(data);
    }
  };

export class DynamicAssetsImageContentProvider extends dataAsText(DynamicAssetItemType.Image) {}
export class DynamicAssetsResourceContentProvider extends dataAsText(DynamicAssetItemType.Resource) {}
export class DynamicAssetsTextContentProvider extends dataAsText(DynamicAssetItemType.Text) {}
export class DynamicAssetsVideoUrlContentProvider extends dataAsText(DynamicAssetItemType.VideoUrl) {}

export class DynamicAssetsObjectContentProvider implements IDynamicAssetContentProvider {
  private readonly log = new Logger('DynamicAssetsObjectContentProvider');

  canProvide(_contentType: Type, itemType: DynamicAssetItemType) {
    return itemType === DynamicAssetItemType.Object;
  }

  provide(contentType: Type, { data = '' }: DynamicAssetItemDto) {
    try {
      return fromResult(JsonConvert.deserializeObject(data, contentType));
    } catch (error) {
      this.log.error('Can`t parse JSON string. ' + data.slice(0, 2000), error);
      return fromResult(undefined);
    }
  }
}
