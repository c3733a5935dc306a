import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { Animator } from '#engine/scene/actions/Animator';
import { formatComposite } from '#engine/text/numericPattern';
import { StepWheel } from '../../common/barGames/board/StepWheel';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { TreasureHuntExceptionHandler as errors } from '../treasureHuntServices';
import { treasureHuntMain } from './TreasureHuntBoard.scene';
import {
  guardianDefeated,
  guardianTutorial,
  treasureHuntIntroduction,
  treasureHuntOutOfWheels,
  treasureHuntTutorial,
} from './TreasureHuntPopups.scene';

export class TreasureHuntMainUiControl extends ui(PopupV3Layout, treasureHuntMain, {
  spinClicked: 'spinBtn',
  stopClicked: 'stopBtn',
  onExtraKeyButtonClicked: 'extraKeyBtn',
  onTutorialButtonClicked: 'tutorialBtn',
  closeClicked: 'closeBtn',
}) {
  override readonly coversScreen = true;
  readonly wheel = this.owns(new StepWheel(this.nodes, this.game));
  private readonly animator = this.owns(new Animator(this.framePulse));
  private readonly wayPattern = this.nodes.wayText.text;
  private canSpin = true;

  /** After the last guardian of a hunt there is nothing to spin for. */
  setGame(isOver: boolean) {
    this.canSpin = !isOver;
    if (isOver) this.guardianPrize_Hide();
    else this.guardianPrize_Show();
  }

  /** Presses are served one at a time, so during a turn the buttons rest. */
  setBusy(isBusy: boolean) {
    const state = isBusy ? 'Dis' : 'Up';
    for (const button of [this.nodes.spinBtn, this.nodes.extraKeyBtn, this.nodes.tutorialBtn]) {
      button.postStateMachineEvent(state);
    }
    if (!this.canSpin) this.spinBtn_Dis();
  }

  setExtraWheelAmount(count: number) {
    this.nodes.wheelsText.text = String(count);
  }

  /** Tells how many spots lie before the guardian. */
  setWay(position: number, lastSpot: number) {
    this.nodes.wayText.text = formatComposite(this.wayPattern, lastSpot - position);
    this.nodes.wayBar.numeric.value = lastSpot > 0 ? position / lastSpot : 0;
  }

  async moveWayAsync(position: number, lastSpot: number, duration: number, token: CancellationToken) {
    const from = this.nodes.wayBar.numeric.value * lastSpot;
    const move = (at: number) => this.setWay(Math.round(at), lastSpot);
    await this.animator.interpolateAsync(duration, from, position, move, MathHelper.linearInterpolation, token);
  }

  async showChargeWheelAnimationAsync(token: CancellationToken) {
    await this.chargeWheel_Charge_Async(token);
    this.chargeWheel_Rest();
  }
}

class TreasureHuntIntroductionPopup extends ui(MessagePopup, treasureHuntIntroduction) {}
export class TreasureHuntIntroductionPopupController extends messagePopup({
  view: TreasureHuntIntroductionPopup,
  errors,
}) {
  constructor() {
    super({ lines: ['Jump to the end of the board,', 'and take the treasure from its guardian!'] });
  }
}

class GuardianDefeatedPopup extends ui(MessagePopup, guardianDefeated) {}
export class GuardianDefeatedPopupController extends messagePopup({ view: GuardianDefeatedPopup, errors }) {
  constructor() {
    super({ lines: ['The treasure is yours!'] });
  }
}

class TreasureHuntOutOfWheelsPopup extends ui(MessagePopup, treasureHuntOutOfWheels) {}
/** Its result is 'yesBtn' when the player asks for more wheels. */
export class TreasureHuntOutOfWheelsPopupController extends messagePopup({
  view: TreasureHuntOutOfWheelsPopup,
  errors,
}) {
  constructor() {
    super({ lines: ['You have used all your wheels.', 'Spin any machine to fill the bar again.'] });
  }
}

class TreasureHuntTutorialUiControl extends ui(PopupV3Layout, treasureHuntTutorial) {}
export class TreasureHuntTutorialController extends howToPlay({ view: TreasureHuntTutorialUiControl, pages: 3 }) {}
class GuardianTutorialUiControl extends ui(PopupV3Layout, guardianTutorial) {}
export class GuardianTutorialController extends howToPlay({ view: GuardianTutorialUiControl, pages: 2 }) {}
