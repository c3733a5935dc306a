import type { PetMood } from '#framework/api/pets/petRecords';
import type { PetClubProgressModel } from '../data/petModels';

/** A part of the page that shows the progress. */
export interface IPetProgressObserver {
  updateProgressAsync(
    /** `Feed` while the pet eats: then the bar moves. */
    mood: PetMood,
    progress: PetClubProgressModel,
    treatsLimitReached: boolean,
    /** The bar is filled before it begins anew. */
    isFilledFirst: boolean,
    /** A new level begins, or the last one once more: the bar starts from its beginning. */
    beginsAnew: boolean,
  ): Promise<void>;
}
