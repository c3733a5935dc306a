import type { PetMood } from '#framework/api/pets/petRecords';
import type { PetClubProgressModel } from '../data/petModels';

/** A part of the page that shows the progress. */
export interface IPetProgressObserver {
  updateProgressAsync(
    mood: PetMood,
    progress: PetClubProgressModel,
    treatsLimitReached: boolean,
    /** The pet has just eaten, so the bar moves. */
    isAnimated: boolean,
    /** The level is played once more. */
    isReCompletion: boolean,
  ): Promise<void>;
}
