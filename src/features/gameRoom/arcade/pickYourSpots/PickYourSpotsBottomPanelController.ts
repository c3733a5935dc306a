import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { ArcadeBottomPanelControllerBase } from '../ArcadeBottomPanelControllerBase';
import { ArcadeGameIds } from '../arcadeServices';
import { pickYourSpotsPanel } from './PickYourSpots.scene';
import { PickYourSpotsExceptionHandler } from './PickYourSpotsArcadeGame';

export class PickYourSpotsBottomPanelUiControl extends ui(SceneUiControlBase, pickYourSpotsPanel) {}

export class PickYourSpotsBottomPanelController extends ArcadeBottomPanelControllerBase<PickYourSpotsBottomPanelUiControl> {
  constructor(betValues: readonly number[]) {
    super(
      { view: PickYourSpotsBottomPanelUiControl, errors: PickYourSpotsExceptionHandler },
      ArcadeGameIds.PICK_YOUR_SPOTS,
      betValues,
    );
  }

  /** While the reels spin, the button wishes good luck. */
  toggleTextOnSpinButton(isSpinning: boolean) {
    if (isSpinning) this.view.spinTextButton_STOP();
    else this.view.spinTextButton_SPIN();
  }

  disablePanels() {
    this.isRoundRunning = true;
    this.toggleSpinButtonState(false);
  }

  enablePanels() {
    this.isRoundRunning = false;
    this.toggleSpinButtonState(true);
  }

  resetWinAmount() {
    this.setWin(0);
  }
}
