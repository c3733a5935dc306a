import { UiController } from '#app/ui/controllers/UiController';
import type { PetMood } from '#framework/api/pets/petRecords';
import type { PetClubProgressModel } from '../data/petModels';
import type { PetProgressPanelControllerParams } from '../data/petParameters';
import type { IPetProgressObserver } from '../page/IPetProgressObserver';

/** The bar with the milestones. */
export class PetProgressPanelController extends UiController implements IPetProgressObserver {
  constructor(protected readonly params: PetProgressPanelControllerParams) {
    super();
  }
  async updateProgressAsync(
    _mood: PetMood,
    _progress: PetClubProgressModel,
    _treatsLimitReached: boolean,
    _isFilledFirst: boolean,
    _beginsAnew: boolean,
  ) {}
  async updateMilestonesStatesAsync(_progress: PetClubProgressModel) {}
  /** For the walkthrough. */
  highlightMilestones(_isOn: boolean) {}
  updateJackpotsNumber(_count: number) {}
  updateDiamondsNumber(_count: number) {}
}
