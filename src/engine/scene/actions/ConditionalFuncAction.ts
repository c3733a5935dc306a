import { AbstractIntervalAction } from './AbstractIntervalAction';

/** Calls its function in every frame until it returns true. */
export class ConditionalFuncAction extends AbstractIntervalAction {
  constructor(private readonly condition: (dt: number) => boolean) {
    super();
  }

  protected override update(_elapsed: number, dt: number): boolean {
    return this.condition(dt);
  }
}
