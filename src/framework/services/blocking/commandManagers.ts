import { inject } from '#core/di/inject';
import type { BlockingActionCommand, BlockingActionResult } from './BlockingActionCommand';
import {
  BlockingActionCommandManagerType,
  type CommandReleased,
  IBlockingActionCommandManager,
} from './IBlockingActionCommandManager';

export abstract class BaseBlockingActionCommandManager implements IBlockingActionCommandManager {
  abstract readonly managerType: BlockingActionCommandManagerType;
  private released: CommandReleased | undefined;

  initialize(released: CommandReleased) {
    this.released = released;
  }

  abstract processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[];

  onCommandReleased(command: BlockingActionCommand, result: BlockingActionResult) {
    this.released?.(command, result);
  }
}

export class OrderBySourceCommandManager extends BaseBlockingActionCommandManager {
  readonly managerType = BlockingActionCommandManagerType.OrderBySource;

  processCommands(commands: readonly BlockingActionCommand[]): BlockingActionCommand[] {
    return [...commands].sort((one, other) => one.commandParams.source - other.commandParams.source);
  }
}

/** Brings the registered managers to one queue. */
export class BlockingActionsCommandInjector {
  readonly managers = inject.all(IBlockingActionCommandManager);
}
