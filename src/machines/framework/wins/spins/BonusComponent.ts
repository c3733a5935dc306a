import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { BonusLinesAnimation } from '../presentation/featureLineAnimations';
import { SpinComponentBase, valuesOf } from './SpinComponentBase';

const { STOP, BONUS } = GameStateMachineStates;

/** Stops the reels on an answer that starts a bonus game, and shows the icons that won it. */
export class BonusComponent extends SpinComponentBase {
  protected readonly spinKind = 'bonus';

  override initialize() {
    super.initialize();
    this.setWayAction(STOP, BONUS, (response) => this.createBonusAnimation(response));
  }

  protected createBonusAnimation(response: SpinResponse): AbstractAction {
    const sound = this.soundModel.getWinSound();
    return this.overWins(response, (win) => new BonusLinesAnimation(...valuesOf(win), sound, this.bonusIconIds));
  }
}
export class MultiEngineBonusComponent extends BonusComponent {}
