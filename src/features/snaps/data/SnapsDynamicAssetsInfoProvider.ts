import { inject } from '#core/di/inject';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { ISnapsDynamicAssetsProvider } from './SnapsDynamicAssetsProvider';

export class SnapsDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Raraz) {
  private readonly assets = inject(ISnapsDynamicAssetsProvider);

  override async getDynamicAssetsInfo() {
    const { SnapsMandatory, Raraz } = DynamicAssetStructureType;
    return new Map([[await this.assets.getAssetsKeyAsync(), [SnapsMandatory, Raraz]]]);
  }
}
