import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

export interface IWalkthroughSteps {
  /** Methods of the owner, in their order. */
  readonly stepsActions: readonly ((token: CancellationToken) => unknown)[];
  /** Counted from 1; the earlier steps were done in another session. */
  readonly firstStep?: number;
}

/** Each walkthrough gets its own. */
export interface IWalkthroughManager {
  /** Runs the actions one after another until the last has ended, or `stop`. A fired token cancels the call. */
  runWalkthroughtAsync(steps: IWalkthroughSteps, token?: CancellationToken): Promise<void>;
  stop(): void;
  dispose(): void;
}
export const IWalkthroughManager = service<IWalkthroughManager>('IWalkthroughManager');
