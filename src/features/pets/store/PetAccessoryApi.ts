import { list } from '#core/records/fields';
import { AccessoryResponse, PetAccessorySetDto } from '#framework/api/pets/petRecords';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class PetAccessoryApi extends restApi('PetAccessory', {
  getAllAccessoriesAsync: get('all-accessories', list.of(PetAccessorySetDto), (feature: string) => ({ feature })),
  getPetAccessoriesAsync: get('pet-accessories', list.of(AccessoryResponse)),
  setEquippedAccessoriesAsync: post('set-equipped-accessories', nothing, (feature: string, ids: readonly number[]) => ({
    feature,
    ids,
  })),
}) {}
export { PetAccessoryApi as IPetAccessoryApi };
