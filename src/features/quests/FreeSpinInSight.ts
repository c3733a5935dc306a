import { ISlotStateListener } from '#app/stages/slot/ISlotStateListener';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { StateStatus } from '#engine/scene/states/BaseState';
import { GameStateMachineStates } from '#machines/framework/core/states/GameStateMachineStates';
import { StateMachineStatus } from '#machines/framework/core/states/StateMachineStatus';

const { FREE_SPIN, IDLE, RESPINS } = GameStateMachineStates;

/**
 * Free spins and re-spins begin by themselves. The next one waits for an open popup, but the one that turns would be over
 * behind it.
 */
export class FreeSpinInSight {
  private readonly stateEntered = new Signal();
  private isInSeries = false;
  private isTurning = false;
  private readonly listening = listens(this, on(StateMachineStatus, this.follow));
  private readonly exit = inject(ISlotStateListener).onSlotExit.add(() => this.rest(false), this);

  /** Resolves when the reels stand and the win begins to show. It tells whether one was turning. */
  async waitAsync(token: CancellationToken) {
    const wasTurning = this.isTurning;
    while (this.isTurning) await waitForAsync(this.stateEntered, token);
    return wasTurning;
  }

  private follow({ currentStateId: id, currentStateStatus }: StateMachineStatus) {
    if (currentStateStatus !== StateStatus.Entering) return;
    if (id === FREE_SPIN || id === RESPINS) this.rest(true);
    else if (id === IDLE) this.rest(false);
    else this.isTurning = this.isInSeries;
  }
  private rest(isInSeries: boolean) {
    this.isInSeries = isInSeries;
    this.isTurning = false;
    this.stateEntered.emit();
  }
}
