import { service } from '#core/di/service';
import type { BlockingActionCommand } from './BlockingActionCommand';

/** Runs what must not overlap (popups, sub-stages, purchases), one at a time. */
export interface IBlockingActionQueue {
  /** Nothing while no interruption is on the screen. */
  readonly currentCommand: BlockingActionCommand | undefined;
  /** The waiting commands, in the order of the queue. */
  readonly actionList: readonly BlockingActionCommand[];
  /** Returns at once; the end of the command is told to its result callback. */
  addAction(command: BlockingActionCommand): void;
}
export const IBlockingActionQueue = service<IBlockingActionQueue>('IBlockingActionQueue');
