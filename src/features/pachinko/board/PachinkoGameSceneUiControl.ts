import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { pachinkoGame } from '../Pachinko.scene';

/** The board with its pegs, the octopus that drops the pearl, and the oyster that may catch it. */
export class PachinkoGameSceneUiControl extends ui(PopupV3Layout, pachinkoGame, {
  closeClicked: 'closeBtn',
  infoClicked: 'infoBtn',
  hintClicked: 'hintBtn',
}) {
  override readonly navigationSettings = new NavigationSettings(true);
  override readonly coversScreen = true;
  /** While a ball runs, the back key does nothing. */
  canBeClosedByBackButton = true;

  get dropButton() {
    return this.nodes.dropBtn;
  }

  get closeButton() {
    return this.nodes.closeBtn;
  }

  get infoButton() {
    return this.nodes.infoBtn;
  }

  /** The octopus itself, which also drops the pearl. */
  get startButton() {
    return this.nodes.startBtn;
  }

  get tubesHolder() {
    return this.nodes.tubesHolder;
  }

  hideDropButton(token?: CancellationToken) {
    return this.dropStates_Hidden_Async(token);
  }

  override onNavigateBack() {
    if (this.canBeClosedByBackButton) this.closeClicked.emit();
  }
}
