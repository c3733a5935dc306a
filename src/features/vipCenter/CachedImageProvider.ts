import { inject } from '#core/di/inject';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';

export class CachedImageProvider {
  private readonly loadImageHelper = inject(ILoadImageHelper);

  /** Gives nothing for a picture that is not in the cache. */
  async getImage(url: string) {
    return this.loadImageHelper.tryLoadImageFromCache(url);
  }

  dispose() {
    this.loadImageHelper.dispose();
  }
}
