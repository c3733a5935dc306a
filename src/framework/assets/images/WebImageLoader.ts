import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { TextureSheet } from '#engine/nodes/sprites/TextureSheet';
import { ImageCache } from './ImageCache';

export class WebImageLoader {
  private readonly cache = inject(ImageCache);

  /** Hand the sheet to a node at once: the cache alone keeps it only for a while. */
  async loadAsSpriteFrameSheet(address: string, token?: CancellationToken): Promise<TextureSheet | undefined> {
    await withCancellation(this.cache.loadAsync(address), token);
    return this.cache.find(address);
  }
}
export { WebImageLoader as IWebImageLoader };
