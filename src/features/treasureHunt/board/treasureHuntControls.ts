import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { formatComposite } from '#engine/text/numericPattern';
import { BoardPath } from '../../common/barGames/board/BoardPath';
import { StepWheel } from '../../common/barGames/board/StepWheel';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { TreasureHuntExceptionHandler as errors } from '../treasureHuntServices';
import {
  islandBoard,
  jungleBoard,
  treasureHuntIntroduction,
  treasureHuntMain,
  treasureHuntMiniGame,
  treasureHuntOutOfWheels,
  treasureHuntTutorial,
  volcanoBoard,
} from './TreasureHuntBoard.scene';

export const spotsCount = 20;

export class TreasureHuntMainUiControl extends ui(PopupV3Layout, treasureHuntMain, {
  spinClicked: 'spinBtn',
  onExtraKeyButtonClicked: 'extraKeyBtn',
  onTutorialButtonClicked: 'tutorialBtn',
  closeClicked: 'closeBtn',
}) {
  readonly wheel = this.owns(new StepWheel(this.nodes, this.game));

  /** Presses are served one at a time, so during a turn the buttons rest. */
  setBusy(isBusy: boolean) {
    const state = isBusy ? 'Dis' : 'Up';
    for (const button of [this.nodes.spinBtn, this.nodes.extraKeyBtn, this.nodes.tutorialBtn])
      button.postStateMachineEvent(state);
  }
  setExtraWheelAmount(count: number) {
    this.nodes.wheelsText.text = String(count);
  }
}

export class TreasureHuntBoardUiControl extends ui(SceneUiControlBase, islandBoard) {
  readonly path = this.owns(new BoardPath(this.nodes, this.framePulse, spotsCount));
}
class VolcanoBoardUiControl extends TreasureHuntBoardUiControl {
  static override readonly scenes = [volcanoBoard];
}
class JungleBoardUiControl extends TreasureHuntBoardUiControl {
  static override readonly scenes = [jungleBoard];
}
/** By the name that the server gives the board. */
export const boardControls: Readonly<Record<string, typeof TreasureHuntBoardUiControl>> = {
  Volcano: VolcanoBoardUiControl,
  Jungle: JungleBoardUiControl,
};

/** The fight with the guardian. His bar shows the damage that he has taken. */
export class TreasureHuntMiniGameUiControl extends ui(SceneUiControlBase, treasureHuntMiniGame) {
  private readonly healthPattern = this.nodes.healthText.text;

  setDamage(damage: number, totalHealth: number) {
    this.nodes.healthBar.numeric.value = totalHealth > 0 ? damage / totalHealth : 0;
    this.nodes.healthText.text = formatComposite(this.healthPattern, Math.round(damage), totalHealth);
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
