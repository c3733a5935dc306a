import { service } from '#core/di/service';
import type { BlockingActionCommand, BlockingActionResult } from './BlockingActionCommand';

export enum BlockingActionCommandManagerType {
  OrderBySource,
}

export type CommandReleased = (command: BlockingActionCommand, result: BlockingActionResult) => void;

/** One rule for the order of a blocking queue. */
export interface IBlockingActionCommandManager {
  readonly managerType: BlockingActionCommandManagerType;
  initialize(released: CommandReleased): void;
  /** A new list, in the order of execution. */
  processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[];
  onCommandReleased(command: BlockingActionCommand, result: BlockingActionResult): void;
}
export const IBlockingActionCommandManager = service<IBlockingActionCommandManager>('IBlockingActionCommandManager');
