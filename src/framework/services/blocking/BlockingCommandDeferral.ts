import type { BlockingActionCommand } from './BlockingActionCommand';

/** How a command waits while a machine is open. */
export class BlockingCommandDeferral {
  constructor(
    readonly command: BlockingActionCommand,
    readonly isDeferredInActiveMachine = false,
    readonly isDeferredAfterWinInActiveMachine = false,
  ) {}
}
