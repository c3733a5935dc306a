import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { ISlotActionProvider, SlotActionNames } from './ISlotActionProvider';
import { SpinComponentBase } from './SpinComponentBase';

const { STOP, SCATTER } = GameStateMachineStates;

/** Stops the reels on a scatter answer, and shows its win. */
export class ScatterComponent extends SpinComponentBase {
  protected readonly spinKind = 'scatter';
  private readonly ownScatter = inject.optional(ISlotActionProvider, SlotActionNames.SCATTER);

  override initialize() {
    super.initialize();
    this.setWayAction(
      STOP,
      SCATTER,
      (response) => this.ownScatter?.getAction() ?? this.buildScatterLineAnimation(response),
    );
  }
}
/** Shows scatters with the regular timings and sounds, in free spins too. */
export class ScatterRepeatedLineAnimationComponent extends ScatterComponent {
  protected override buildScatterLineAnimation(response: SpinResponse): AbstractAction {
    const { gameConfig, regularSpinSoundModel } = this.machineEnvironment;
    const config = gameConfig.regularSpinConfig;
    return this.overWins(response, (win) => this.createScatterLines({ ...win, config }, regularSpinSoundModel));
  }
}
