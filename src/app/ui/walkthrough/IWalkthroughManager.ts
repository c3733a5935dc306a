import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

export interface IWalkthroughSteps {
  /** The steps in their order. They are called as methods of the owner. */
  readonly stepsActions: readonly ((token: CancellationToken) => unknown)[];
  /** The step to begin with, from 1. The earlier steps were done in another session. */
  readonly firstStep?: number;
}

/** Runs the steps of a walkthrough. Each walkthrough gets its own manager. */
export interface IWalkthroughManager {
  /**
   * Runs the steps one after another, until the last has ended or `stop` is called. Cancelling the token rejects the
   * call.
   */
  runWalkthroughtAsync(steps: IWalkthroughSteps, token?: CancellationToken): Promise<void>;
  stop(): void;
  dispose(): void;
}
export const IWalkthroughManager = service<IWalkthroughManager>('IWalkthroughManager');
