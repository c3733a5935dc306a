import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { fromResult } from '#core/tasks/tasks';

/** Fetches a font or a sound ahead of its use. */
export interface IAssetDataProvider {
  /** Never fails. */
  tryGetAssetAsync(url: string | undefined, token?: CancellationToken): Promise<boolean>;
}
export const IAssetDataProvider = service<IAssetDataProvider>('IAssetDataProvider');

/** The host fetches and caches fonts and sounds when they are used, so every address counts as there. */
export class CachedAssetDownloader implements IAssetDataProvider {
  async tryGetAssetAsync(url: string | undefined, token?: CancellationToken) {
    if (token?.isCancellationRequested || !url) return false;
    return this.isAssetCached(url) || this.downloadAssetAsync(url, token);
  }

  protected isAssetCached(_url: string) {
    return true;
  }

  protected downloadAssetAsync(_url: string, _token?: CancellationToken) {
    return fromResult(true);
  }
}
