import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { TaskIntervalAction } from '../../core/states/actions';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { FreeSpinsComponent } from './FreeSpinsComponent';

const { STOP, BEGIN_RESPINS, RESPINS_RECOVERY, END_OF_RESPINS, INIT_GAME } = GameStateMachineStates;

/** The free-spins component of machines whose re-spins have a beginning and an end of their own. */
export class MultiEngineRespinsAnimationComponent extends FreeSpinsComponent {
  override initialize() {
    super.initialize();
    const { token } = this.machineEnvironment.cancellationTokenSource;
    this.setWayAction(STOP, BEGIN_RESPINS, (response) => this.scatterToStartRespinsAnimation(response));
    this.setWayAction(INIT_GAME, RESPINS_RECOVERY, (response) => this.respinsRecoveryAnimation(response));
    this.setWayAction(STOP, END_OF_RESPINS, () => new TaskIntervalAction((stop) => this.stopRespinsAsync(stop), token));
  }

  /** By default the spin that wins the re-spins shows its lines. */
  protected scatterToStartRespinsAnimation(response: SpinResponse): AbstractAction {
    return this.buildFreeSpinLineAction(response, this.soundModel);
  }
  /** The machine has opened in the middle of re-spins. By default its engines show the last icons. */
  protected respinsRecoveryAnimation(response: SpinResponse): AbstractAction {
    return this.overEngines(
      (engine) => new FuncIntervalAction(() => this.setViewReels(engine, engine.iconsOf(response))),
    );
  }
  /** The machine waits for it after the last re-spin. */
  protected async stopRespinsAsync(_token: CancellationToken) {}
  protected setViewReels(engine: IReelEngine, viewReels: ReelIcons) {
    engine.setIcons(viewReels);
  }
}
