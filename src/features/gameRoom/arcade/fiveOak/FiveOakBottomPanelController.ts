import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { formatComposite } from '#engine/text/numericPattern';
import { ArcadeBottomPanelControllerBase } from '../ArcadeBottomPanelControllerBase';
import { ArcadeGameIds } from '../arcadeServices';
import { fiveOakPanel } from './FiveOak.scene';
import type { FiveOakGameStateInfo } from './FiveOakApi';
import { FiveOakExceptionHandler } from './FiveOakArcadeGame';

export class FiveOakBottomPanelUiControl extends ui(SceneUiControlBase, fiveOakPanel) {}

export class FiveOakBottomPanelController extends ArcadeBottomPanelControllerBase<FiveOakBottomPanelUiControl> {
  private rollPattern = '';

  constructor({ bets }: FiveOakGameStateInfo) {
    super({ view: FiveOakBottomPanelUiControl, errors: FiveOakExceptionHandler }, ArcadeGameIds.FIVE_OFA_KIND, bets);
  }

  /** Names the roll that the next press plays, or the one that has won. */
  updateRollButton(roll: number, isWon = false) {
    const { rollText } = this.view.nodes;
    this.rollPattern ||= rollText.text;
    rollText.text = isWon ? `In roll ${roll}!` : formatComposite(this.rollPattern, Math.min(roll, 3));
  }

  /** While all dice are held, the button takes the win instead of rolling. */
  offerWin(isOffered: boolean) {
    if (isOffered) this.view.buttonText_Take();
    else this.view.buttonText_Roll();
  }
}
