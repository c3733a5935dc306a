import { inject } from '#core/di/inject';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { IPetDynamicAssetsProvider } from './PetDynamicAssetsProvider';

export class PetDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.Pet) {
  private readonly assets = inject(IPetDynamicAssetsProvider);

  override async getDynamicAssetsInfo() {
    const { PetMandatory, Pet } = DynamicAssetStructureType;
    return new Map([[await this.assets.getAssetsKeyAsync(), [PetMandatory, Pet]]]);
  }
}
