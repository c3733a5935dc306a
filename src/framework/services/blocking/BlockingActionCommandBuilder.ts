import type { BlockingActionCommandType } from '../../enums/BlockingActionCommandType';
import type { BlockingActionOrderingType } from '../../enums/BlockingActionOrderingType';
import type { BlockingActionSource } from '../../enums/BlockingActionSource';
import { BlockingActionCommand, BlockingActionCommandParams, type BlockingActionResult } from './BlockingActionCommand';

export class BlockingActionCommandBuilder {
  private readonly params: BlockingActionCommandParams;

  constructor(
    action: (() => unknown) | undefined,
    commandType: BlockingActionCommandType,
    source: BlockingActionSource,
  ) {
    this.params = new BlockingActionCommandParams(action, commandType, source);
  }

  /** Once the test holds, the command is dropped instead of run. */
  isCompleted(test: () => boolean): this {
    this.params.isCompleted = test;
    return this;
  }

  /** May wait although a command of its type waits already. */
  asNotUnique(): this {
    this.params.isUnique = false;
    return this;
  }

  /** Called once, whether the command ran, failed or was dropped. */
  onResult(callback: (result: BlockingActionResult) => unknown): this {
    this.params.onResult = callback;
    return this;
  }

  withAssetsOrderingType(orderingType: BlockingActionOrderingType): this {
    this.params.assetsOrderingType = orderingType;
    return this;
  }

  asDeferredInActiveMachine(): this {
    this.params.isDeferredInActiveMachine = true;
    return this;
  }

  /** The player waits for it, so it does not count as news. */
  asExpected(): this {
    this.params.isExpected = true;
    return this;
  }

  /** What the player has just done has brought it. */
  asPrompted(): this {
    this.params.isPrompted = true;
    return this;
  }

  build(): BlockingActionCommand {
    return new BlockingActionCommand(this.params);
  }
}
