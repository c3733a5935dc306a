import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { DynamicAssetItemType, type DynamicAssetPackDto } from '../../api/assets/DynamicAssetPackDto';
import { ILoadImageHelper } from '../images/ILoadImageHelper';
import { type AssetKey, IDynamicAssetsService } from './DynamicAssetsService';
import { chunksOf, MaxParallelTaskCountProvider } from './limits';

/** The named pictures and texts of one screen: fetched ahead, then read without waiting. */
export abstract class DynamicAssetsHolder {
  protected readonly dynamicAssetsService = inject(IDynamicAssetsService);
  readonly #images = inject(ILoadImageHelper);
  readonly #atOnce = inject(MaxParallelTaskCountProvider).maxParallelTaskCount;
  #pack: DynamicAssetPackDto | undefined;

  abstract getAllAssetNames(): readonly string[];

  /** True when the pack is there, with all the named pictures that it lists. */
  async preloadAsync(key: AssetKey, token?: CancellationToken): Promise<boolean> {
    this.#images.tag = this.constructor.name;
    this.#pack = await this.dynamicAssetsService.getRawAssetDataWithCache(key, token);
    const addresses = this.getAllAssetNames().flatMap((name) => this.#addressOf(name) ?? []);
    const cached: boolean[] = [];
    for (const chunk of chunksOf(addresses, this.#atOnce)) {
      cached.push(...(await this.#images.tryToCacheImageListAsync(chunk, token)));
    }
    return !!this.#pack && cached.every(Boolean);
  }

  /** A new node with the picture. */
  getAssetV3(name: string): AbstractNode | undefined {
    const address = this.#addressOf(name);
    return address === undefined ? undefined : this.#images.tryLoadImageFromCache(address);
  }

  getTextAsset(name: string): string | undefined {
    return this.#pack?.find(name)?.data;
  }

  /** Without a picture, the holder keeps its own. */
  setSingleChild(asset: AbstractNode | undefined, holder: ContainerNode) {
    if (asset) holder.setSingleChild(asset);
  }

  dispose() {
    this.#images.dispose();
  }

  #addressOf(name: string) {
    const item = this.#pack?.find(name);
    return item?.type === DynamicAssetItemType.Image ? item.data : undefined;
  }
}
