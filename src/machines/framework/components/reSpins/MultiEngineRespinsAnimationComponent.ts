import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { TaskIntervalAction } from '../../core/states/actions';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { FreeSpinsComponent } from '../../wins/spins/FreeSpinsComponent';
import { EngineReSpinsController } from './EngineReSpinsController';
import type { IReSpinsController } from './IReSpinsController';

const { STOP, BEGIN_RESPINS } = GameStateMachineStates;

/**
 * Plays free spins and re-spins in one component, for a machine that does both in its own way. It overrides the steps
 * that differ, and loads `new ReSpinsComponentModule(Slot219FreeSpinsAnimationComponent)`. By default the reels of the
 * re-spins come into sight with their popup, their counter and their sounds, and leave again at the end.
 */
export class MultiEngineRespinsAnimationComponent extends FreeSpinsComponent implements IReSpinsController {
  private readonly series = inject(EngineReSpinsController);

  override initialize() {
    super.initialize();
    this.setWayAction(STOP, BEGIN_RESPINS, (response) => this.scatterToStartRespinsAnimation(response));
  }

  preProcessAsync(token: CancellationToken) {
    return this.series.preProcessAsync(token);
  }

  beginAsync(token: CancellationToken) {
    return this.startRespinsAsync(token);
  }

  processAsync(token: CancellationToken) {
    return this.processRespinAsync(token);
  }

  retriggerAsync(token: CancellationToken) {
    return this.retriggerRespinsAsync(token);
  }

  endAsync(token: CancellationToken) {
    return this.stopRespinsAsync(token);
  }

  async recoveryAsync(token: CancellationToken) {
    await this.preProcessAsync(token);
    await this.runActionAsync(this.respinsRecoveryAnimation(this.currentResponse), token);
  }

  /** The spin that wins the re-spins shows its lines, before the reels change. */
  protected scatterToStartRespinsAnimation(response: SpinResponse): AbstractAction {
    return this.buildFreeSpinLineAction(response, this.soundModel);
  }

  protected startRespinsAsync(token: CancellationToken): Promise<void> {
    return this.series.beginAsync(token);
  }

  /** Follows each re-spin, also the last. */
  protected processRespinAsync(token: CancellationToken): Promise<void> {
    return this.series.processAsync(token);
  }

  /** A re-spin has raised the count, or set it back. */
  protected retriggerRespinsAsync(token: CancellationToken): Promise<void> {
    return this.series.retriggerAsync(token);
  }

  protected stopRespinsAsync(token: CancellationToken): Promise<void> {
    return this.series.endAsync(token);
  }

  /** The machine has opened in the middle of the re-spins, and their reels are in sight. */
  protected respinsRecoveryAnimation(_response: SpinResponse): AbstractAction {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    return new TaskIntervalAction((stop) => this.series.recoveryAsync(stop), token);
  }
}
