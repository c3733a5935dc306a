import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { StartSpinAction, type StartSpinValues } from '../../reels/actions/startActions';
import { ISoundModelProvider } from '../../reels/sounds/ReelsSoundModel';
import {
  SequentialAnticipatedSlotStopActionWithLandingAnimation,
  type SlotStopValues,
} from '../../reels/stop/SequentialAnticipatedSlotStopActionWithLandingAnimation';
import { EngineActions } from './EngineActions';
import type { ISlotActionProvider } from './ISlotActionProvider';

/** Without the name of a sound model it plays the sounds that fit the spin. */
abstract class SpinActionProviderBase implements ISlotActionProvider {
  protected readonly actions = inject(EngineActions);
  private readonly ownSounds: ISoundModelProvider | undefined;

  constructor(soundModelName?: string) {
    this.ownSounds = soundModelName ? inject(ISoundModelProvider, soundModelName) : undefined;
  }

  abstract getAction(): AbstractAction;

  protected get sounds() {
    return this.ownSounds?.getSoundModel() ?? this.actions.soundModel;
  }
}

/** The common start of all active engines, for a machine that registers its start under a name. */
export class StartSpinActionProvider extends SpinActionProviderBase {
  getAction() {
    return this.actions.start(this.sounds, (values) => this.createAction(values));
  }

  protected createAction(values: StartSpinValues): AbstractAction {
    return new StartSpinAction(values);
  }
}

/** The common stop. Registered under a `SpinType`, it stops the reels of those spins. */
export class SlotStopActionProvider extends SpinActionProviderBase {
  private readonly responses = inject(IResponseProvider);

  getAction() {
    const create = (values: SlotStopValues) => this.createAction(values);
    return this.actions.stop(this.responses.current, this.sounds, undefined, create);
  }

  protected createAction(values: SlotStopValues): AbstractAction {
    return new SequentialAnticipatedSlotStopActionWithLandingAnimation(values);
  }
}
