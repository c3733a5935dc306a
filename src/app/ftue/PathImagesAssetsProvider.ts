import { inject } from '#core/di/inject';
import { map } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type AssetKey, IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';

const userPathArt = 'UserPathArt';

export interface PathImagesAssets {
  /** The addresses of the pictures, by name; none when the key has no art for the path. */
  readonly items: ReadonlyMap<string, string> | undefined;
}

export class PathImagesAssetsProvider {
  private readonly dynamicAssets = inject(IDynamicAssetsService);

  async getPathImagesAssetsAsync(key: AssetKey, token?: CancellationToken): Promise<PathImagesAssets> {
    return {
      items: await this.dynamicAssets.getPathDynamicArtModelAsync(map.of(String, String), userPathArt, key, token),
    };
  }
}
