import {
  PetBonusModel,
  PetClaimedRewardsResponse,
  PetClubProgressData,
  PetClubProgressResponseV3,
  PetValleyResponse,
} from '#framework/api/pets/petRecords';
import { get, nothing, orNone, post, restApi } from '#framework/api/pipeline/restApi';

export class PetApi extends restApi('Pet', {
  getClubProgressAsync: orNone(get('club-progress', PetClubProgressResponseV3)),
  /** Puts the pet back a level once its time is over. */
  relegateLevelAsync: orNone(post('relegate-level', PetClubProgressResponseV3)),
  /** Gives the pet the player's treats, as many as its bar takes, and books the prizes of the milestones passed. */
  feedPetAsync: post('feed-pet', PetClubProgressData, (requestGUID: string) => ({ requestGUID })),
  getClaimedRewardsAsync: orNone(get('claimed-rewards', PetClaimedRewardsResponse)),
  confirmClaimedRewardsAsync: post('confirm-claimed-rewards', nothing, (ids: readonly string[]) => ({ ids })),
  changePetNameAsync: post('change-pet-name', nothing, (name: string) => ({ name })),
  getValleyAsync: orNone(get('valley', PetValleyResponse)),
  getAvailableBonusAsync: get('available-bonus', PetBonusModel),
  collectBonusAsync: post('collect-bonus', PetBonusModel, (requestGUID: string) => ({ requestGUID })),
}) {}
export { PetApi as IPetService };
