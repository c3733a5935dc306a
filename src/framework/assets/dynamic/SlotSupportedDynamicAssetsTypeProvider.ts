import { inject } from '#core/di/inject';
import { DynamicAssetKey, DynamicAssetKeyTools } from '../../enums/DynamicAssetKey';
import { IDynamicAssetsService } from './DynamicAssetsService';

/** Which optional resources the server has for a machine. */
export class SlotSupportedDynamicAssetsTypeProvider {
  private readonly assets = inject(IDynamicAssetsService);

  async isAssetSupportedAsync(machineId: number, assetName: string): Promise<boolean> {
    const key = DynamicAssetKeyTools.toText(DynamicAssetKey.VezavResources) + machineId;
    return (await this.getAssetsNamesAsync(key)).includes(assetName);
  }

  async getAssetsNamesAsync(key: string): Promise<string[]> {
    return (await this.assets.getRawAssetDataWithCache(key))?.assets?.map(({ name }) => name) ?? [];
  }
}
export { SlotSupportedDynamicAssetsTypeProvider as ISlotSupportedDynamicAssetsTypeProvider };
