import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import type { IReelsSoundModel } from '../../reels/sounds/ReelsSoundModel';
import type { ShownWin } from '../presentation/blinkActions';
import { WinLinesAnimationBuilder } from '../presentation/WinLinesAnimationBuilder';
import { ISlotActionProvider, SlotActionNames } from './ISlotActionProvider';
import type { SpinKind } from './ReelsStopSelector';
import { SpinComponentBase } from './SpinComponentBase';

const { IDLE, MAKE_REQUEST, REGULAR_SPIN } = GameStateMachineStates;

/** A win animation that needs nothing but the win. */
export type WinAnimationType = new (win: ShownWin) => AbstractAction;

/** Starts and stops the reels of a paid spin, and shows its win on the way back to rest. */
export class RegularSpinComponent extends SpinComponentBase {
  protected readonly spinKind: SpinKind = 'regular';
  /** Shows the lines of the win. A machine may name a builder of its own. */
  protected readonly linesAnimationType: WinAnimationType = WinLinesAnimationBuilder;
  private readonly ownStart = inject.optional(ISlotActionProvider, SlotActionNames.START_REGULAR_SPIN);

  override initialize() {
    super.initialize();
    this.setWayAction(IDLE, MAKE_REQUEST, () => this.ownStart?.getAction() ?? this.createStartSpinAnimation());
    this.setWayAction(REGULAR_SPIN, IDLE, (response) => {
      if (!this.machineEnvironment.slotState.isAutospins) return this.createLineAnimation(response, this.soundModel);
      return this.skipsLines ? undefined : this.createAutoSpinsLineAnimation(response, this.soundModel);
    });
  }

  protected createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel): AbstractAction {
    return this.overWins(response, (win) => new this.linesAnimationType({ ...win, winSound: sounds.getWinSound() }));
  }

  protected createAutoSpinsLineAnimation(response: SpinResponse, sounds: IReelsSoundModel): AbstractAction {
    return this.createShortLineAnimation(response, sounds);
  }
}
export class MultiEngineRegularSpinAnimationComponent extends RegularSpinComponent {}
