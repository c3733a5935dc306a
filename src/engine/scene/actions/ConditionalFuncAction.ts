import { AbstractIntervalAction } from './AbstractIntervalAction';

/** Calls its function in every frame until it returns true. */
export class ConditionalFuncAction extends AbstractIntervalAction {
  constructor(private readonly condition: (dt: number) => boolean) {
    super();
  }

  protected override update(dt: number): boolean {
    return this.condition(dt);
  }
}
