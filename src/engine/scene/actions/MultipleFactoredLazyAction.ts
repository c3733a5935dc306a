import type { AbstractAction } from './AbstractAction';
import { AbstractIntervalAction, durationOf } from './AbstractIntervalAction';

/** Creates its inner action anew each time it begins, and knows its length only from then on. */
export class MultipleFactoredLazyAction extends AbstractIntervalAction {
  private action: AbstractAction | undefined;

  constructor(private readonly factory: () => AbstractAction | undefined) {
    super();
  }

  override getInnerActions() {
    return this.action ? [this.action] : [];
  }
  override begin() {
    super.begin();
    this.action = this.factory();
    this.action?.begin();
    this.durationInMilliseconds = this.action ? durationOf(this.action) : 0;
  }

  protected override update(_elapsed: number, dt: number): boolean {
    return this.action?.step(dt) ?? true;
  }
  protected override onEnd() {
    this.action?.end();
  }
}
