import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { timeTexts } from '#app/ui/countdown/timeTexts';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { MINUTE } from '#core/dates';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { DragonRunDragonState } from '#framework/enums/DragonRunDragonState';
import { BoardPath } from '../../common/barGames/board/BoardPath';
import { StepWheel } from '../../common/barGames/board/StepWheel';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { DragonRunExceptionHandler as errors } from '../dragonRunServices';
import {
  dragonRunBoard,
  dragonRunDragon,
  dragonRunMainScreen,
  dragonRunOutOfWheels,
  dragonRunTutorial,
} from './DragonRunBoard.scene';

export const boardTilesCount = 15;

export class DragonRunMainScreenUiControl extends ui(PopupV3Layout, dragonRunMainScreen, {
  spinWheelClicked: 'spinWheelBtn',
  wheelClicked: 'wheelBtn',
  tutorialClicked: 'tutorialBtn',
  closeClicked: 'closeBtn',
}) {
  readonly wheel = this.owns(new StepWheel(this.nodes, this.game));
  private readonly boardPattern = this.nodes.boardText.text;

  /** Presses are served one at a time, so during a turn the buttons rest. */
  setBusy(isBusy: boolean) {
    const state = isBusy ? 'Dis' : 'Up';
    for (const button of [this.nodes.spinWheelBtn, this.nodes.wheelBtn, this.nodes.tutorialBtn])
      button.postStateMachineEvent(state);
  }
  setBoard(boardId: number, boardsCount: number) {
    this.nodes.boardText.text = formatComposite(this.boardPattern, boardId, boardsCount);
  }
  setPosition(position: number) {
    this.nodes.progressBar.numeric.value = position / (boardTilesCount - 1);
  }
  setShields(count: number) {
    this.nodes.shieldsText.text = String(count);
  }
  /** The mounted wheel is one of the player's, so the counter shows one less. */
  setWheels(count: number) {
    this.nodes.wheelsText.text = String(Math.max(0, count - 1));
  }
}

export class DragonRunBoardUiControl extends ui(SceneUiControlBase, dragonRunBoard) {
  readonly path = this.owns(new BoardPath(this.nodes, this.framePulse, boardTilesCount));
}

/** The dragon, its mood and the time until it strikes. */
export class DragonRunDragonUiControl extends ui(SceneUiControlBase, dragonRunDragon) {
  state = DragonRunDragonState.Sleepy;
  private readonly extraTimePattern = this.nodes.extraTimeText.text;

  initialize(state: DragonRunDragonState, remaining: number) {
    this.state = state;
    this.showMood();
    if (remaining > 0) this.timer_Show();
  }
  setState(state: DragonRunDragonState, showTimer = true) {
    if (state === this.state) return;
    this.state = state;
    this.showMood();
    if (showTimer) this.timer_Show();
    else this.timer_Hide();
  }
  setTimerText(millisecondsLeft: number) {
    const { hours, minutes, seconds } = timeTexts(millisecondsLeft, {});
    this.nodes.timeText.text = `${hours}:${minutes}:${seconds}`;
  }
  showExtraTime(milliseconds: number) {
    this.nodes.extraTimeText.text = formatComposite(this.extraTimePattern, Math.round(milliseconds / MINUTE));
    this.extraTime_Show();
  }
  async strikeAsync(token: CancellationToken) {
    await this.mood_Strike_Async(token);
    this.showMood();
  }
  private showMood() {
    this.nodes.mood.postStateMachineEvent(DragonRunDragonState[this.state] as keyof typeof DragonRunDragonState);
  }
}

class DragonRunTutorialUiControl extends ui(PopupV3Layout, dragonRunTutorial) {}
export class DragonRunTutorialController extends howToPlay({ view: DragonRunTutorialUiControl, pages: 4 }) {}

class DragonRunOutOfWheelsPopup extends ui(MessagePopup, dragonRunOutOfWheels) {}
/** Its result is 'buyBtn' when the player asks for more wheels. */
export class DragonRunOutOfWheelsPopupController extends messagePopup({ view: DragonRunOutOfWheelsPopup, errors }) {
  constructor() {
    super({ lines: ['You have used all your wheels.', 'Spin any machine to fill the bar again.'] });
  }
}
