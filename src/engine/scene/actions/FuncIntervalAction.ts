import { runAndForget } from '#core/tasks/tasks';
import { AbstractMethodAction } from './AbstractMethodAction';

/** Calls its function at its first step. */
export class FuncIntervalAction extends AbstractMethodAction {
  constructor(
    private readonly callback: () => unknown,
    runOnEnd = true,
  ) {
    super(runOnEnd);
  }

  protected override doFunction() {
    runAndForget(this.callback(), this, 'the function failed');
  }
}
