import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import type { INewStoreDynamicResourceProvider } from '../common/store/INewStoreDynamicResourceProvider';

export class NewStoreDynamicResourceProvider implements INewStoreDynamicResourceProvider {
  private readonly assets = inject(IDynamicAssetsService);
  private readonly log = new Logger('NewStoreDynamicResourceProvider');

  async getImageAsync(art: string, group: string, image: string) {
    try {
      const url = (await this.assets.getJsonItemGroupsAsync(DynamicAssetKey.NewStore, art))?.get(group)?.get(image);
      return url ? await this.assets.getSpriteByUrlAsync(url) : undefined;
    } catch (error) {
      this.log.warn(`The store has no image ${group}/${image}`, error);
      return undefined;
    }
  }
}
