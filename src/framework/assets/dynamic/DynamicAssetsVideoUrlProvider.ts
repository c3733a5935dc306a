import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type AssetKey, IDynamicAssetsService } from './DynamicAssetsService';

export class DynamicAssetsVideoUrlProvider {
  private readonly assets = inject(IDynamicAssetsService);

  async getVideoUrlAsync(key: AssetKey, name: string, token?: CancellationToken): Promise<string | undefined> {
    return key && name ? this.assets.getTextAssetWithCache(key, name, token) : undefined;
  }

  /** With an empty key or name the server is not asked. */
  async getVideoUrlWithDefaultAsync(key: AssetKey, name: string, defaultUrl: string, token?: CancellationToken) {
    return (await this.getVideoUrlAsync(key, name, token)) || defaultUrl;
  }
}
export { DynamicAssetsVideoUrlProvider as IDynamicAssetsVideoUrlProvider };
