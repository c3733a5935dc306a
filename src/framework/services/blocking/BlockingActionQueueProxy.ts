import type { BlockingActionCommand } from './BlockingActionCommand';
import type { IBlockingActionQueue } from './IBlockingActionQueue';

/** Passes everything on to the queue that it is made with. */
export class BlockingActionQueueProxy implements IBlockingActionQueue {
  constructor(private readonly queue: IBlockingActionQueue) {}

  get currentCommand() {
    return this.queue.currentCommand;
  }

  get actionList() {
    return this.queue.actionList;
  }

  addAction(command: BlockingActionCommand) {
    this.queue.addAction(command);
  }
}
