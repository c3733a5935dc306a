import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { PetFeatureSummaryUiControl } from '../art/petPopupControls';
import { petLevelReset, petPromotionalMilestone } from '../art/PetPopups.scene';
import { PetUiBuilder } from '../art/PetUiBuilder';
import { PetExceptionHandler } from '../data/PetExceptionHandler';

class PetLevelResetPopupUiControl extends ui(MessagePopup, petLevelReset) {}
/** Tells that the level's time is over. */
export class PetLevelResetPopupController extends messagePopup({
  view: PetLevelResetPopupUiControl,
  errors: PetExceptionHandler,
}) {}

class PetPromotionalMilestonePopupUiControl extends ui(MessagePopup, petPromotionalMilestone) {}
/** Tells of a milestone that is there for a time only. */
export class PetPromotionalMilestonePopupController extends messagePopup({
  view: PetPromotionalMilestonePopupUiControl,
  errors: PetExceptionHandler,
}) {}

/** What a new level means. */
export class PetFeatureSummaryPopupController extends popup({
  view: PetFeatureSummaryUiControl,
  errors: PetExceptionHandler,
}) {
  private readonly petUiBuilder = this.owns(inject.factory(PetUiBuilder)());

  constructor(private readonly petLevel: number) {
    super();
  }

  protected override createUiControlAsync() {
    return this.petUiBuilder.createRewardSummaryPopupAsync(this.petLevel, this.disposeToken);
  }
}
