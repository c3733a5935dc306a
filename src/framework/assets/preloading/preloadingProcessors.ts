import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { SemaphoreQueue } from '#core/tasks/SemaphoreQueue';
import { DynamicAssetPreloadingType } from '../../enums/DynamicAssetPreloadingType';
import { IAssetDataProvider } from '../dynamic/CachedAssetDownloader';
import { MaxParallelTaskCountProvider } from '../dynamic/limits';
import { ILoadImageHelper } from '../images/ILoadImageHelper';
import type { DynamicAssetPreloadItem } from './IDynamicAssetContentParser';

type Items = readonly DynamicAssetPreloadItem[];

export class DynamicAssetPreloadDownloader {
  private readonly queue = new SemaphoreQueue(inject(MaxParallelTaskCountProvider).maxParallelTaskCount);

  /** Fetches the items of that type, a few at a time, and tells whether all have come. */
  async preloadAsync(fetchAsync: (url: string) => Promise<boolean>, items: Items, type: DynamicAssetPreloadingType) {
    const urls = new Set(items.filter((item) => item.type === type).map(({ url }) => url));
    const outcomes = await Promise.all([...urls].map((url) => this.queue.performInQueue(() => fetchAsync(url))));
    return outcomes.every(Boolean);
  }
}
export { DynamicAssetPreloadDownloader as IDynamicAssetPreloadDownloader };

export interface IDynamicAssetPreloadingProcessor {
  readonly supportedType: DynamicAssetPreloadingType;
  preloadAsync(items: Items): Promise<boolean>;
}
export const IDynamicAssetPreloadingProcessor = service<IDynamicAssetPreloadingProcessor>(
  'IDynamicAssetPreloadingProcessor',
);

abstract class PreloadingProcessor implements IDynamicAssetPreloadingProcessor {
  abstract readonly supportedType: DynamicAssetPreloadingType;
  private readonly downloader = inject(DynamicAssetPreloadDownloader);
  private readonly dataProvider = inject(IAssetDataProvider);

  preloadAsync(items: Items) {
    return this.downloader.preloadAsync((url) => this.fetchAsync(url), items, this.supportedType);
  }

  protected fetchAsync(url: string) {
    return this.dataProvider.tryGetAssetAsync(url);
  }
}

export class FontPreloadingProcessor extends PreloadingProcessor {
  readonly supportedType = DynamicAssetPreloadingType.Font;
}
export class SoundPreloadingProcessor extends PreloadingProcessor {
  readonly supportedType = DynamicAssetPreloadingType.Sound;
}
export class ImagePreloadingProcessor extends PreloadingProcessor {
  readonly supportedType = DynamicAssetPreloadingType.Image;
  // Each picture gets a helper of its own, since this service lives for ever and must not hold them all.
  private readonly createImageHelper = inject.factory(ILoadImageHelper);

  protected override async fetchAsync(url: string) {
    using images = this.createImageHelper();
    return await images.tryToCacheImageAsync(url);
  }
}
