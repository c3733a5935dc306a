import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import {
  IDynamicAssetsPreparer,
  type PreparedAssets,
  SlotDynamicAssetsImageProvider,
} from '#framework/assets/preloading/SlotDynamicAssetsImageProvider';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { DynamicAssetPreloadingType } from '#framework/enums/DynamicAssetPreloadingType';

/** Lists the files of a machine's dynamic pack that can be fetched ahead. */
export class SlotDynamicAssetsContentProvider {
  private readonly preparers = inject.all(IDynamicAssetsPreparer);

  async prepareAssetsAsync(
    machineId: number,
    assetName: string,
    type: DynamicAssetPreloadingType,
  ): Promise<PreparedAssets[]> {
    const preparer = this.preparers.find(({ preloadingType }) => preloadingType === type);
    return (await preparer?.prepareAssetsAsync(`${DynamicAssetKey.VezavResources}${machineId}`, assetName)) ?? [];
  }
}

// The sounds and fonts of a pack are listed as its pictures are.
class SlotDynamicAssetsSoundProvider extends SlotDynamicAssetsImageProvider {
  override readonly preloadingType = DynamicAssetPreloadingType.Sound;
}
class SlotDynamicAssetsFontProvider extends SlotDynamicAssetsImageProvider {
  override readonly preloadingType = DynamicAssetPreloadingType.Font;
}

export class SlotDynamicAssetsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SlotDynamicAssetsContentProvider).singleInstance();
    for (const type of [
      SlotDynamicAssetsImageProvider,
      SlotDynamicAssetsSoundProvider,
      SlotDynamicAssetsFontProvider,
    ]) {
      builder.registerType(type).as(IDynamicAssetsPreparer).singleInstance();
    }
  }
}
