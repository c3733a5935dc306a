import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { IFramePulse } from '../IFramePulse';
import type { AbstractAction } from './AbstractAction';
import { ActionExtensions } from './ActionExtensions';

/** Runs the actions of one owner, and stops them all with it. */
export class ActionLauncher {
  private readonly stopping: CancellationTokenSource;

  /** Cancelling the given source also stops the actions. The launcher never cancels that source itself. */
  constructor(
    private readonly pulse: IFramePulse,
    source?: CancellationTokenSource,
  ) {
    this.stopping = CancellationTokenSource.createLinkedTokenSource(source?.token);
  }

  startActionAsync(action: AbstractAction): Promise<void> {
    return ActionExtensions.startActionAsync(this.pulse, action, this.stopping.token);
  }

  dispose() {
    this.stopping.cancel();
    this.stopping.dispose();
  }
}

export { ActionLauncher as IActionLauncher };
