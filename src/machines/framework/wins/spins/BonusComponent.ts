import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { BonusLinesAnimation } from '../presentation/featureLineAnimations';
import { SpinComponentBase } from './SpinComponentBase';

const { STOP, BONUS } = GameStateMachineStates;

/** Stops the reels on an answer that starts a bonus game, and shows the icons that won it. */
export class BonusComponent extends SpinComponentBase {
  protected readonly spinKind = 'bonus';
  /** Shows what has won the bonus. A machine may name an animation of its own. */
  protected readonly bonusAnimationType: typeof BonusLinesAnimation = BonusLinesAnimation;

  override initialize() {
    super.initialize();
    this.setWayAction(STOP, BONUS, (response) => this.createBonusAnimation(response));
  }

  protected createBonusAnimation(response: SpinResponse): AbstractAction {
    const winSound = this.soundModel.getWinSound();
    return this.overWins(response, (win) => new this.bonusAnimationType({ ...win, winSound }));
  }
}
export class MultiEngineBonusComponent extends BonusComponent {}
