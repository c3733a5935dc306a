import type { MethodHolder } from '../../nodes/MethodMap';
import { AbstractMethodAction } from './AbstractMethodAction';

/** Calls a registered method of a node. An animation that is cut short does not: no sound, no scene event. */
export class InvokeMethodAction extends AbstractMethodAction {
  constructor(
    readonly instance: object,
    readonly holder: MethodHolder | undefined,
    private readonly values: readonly unknown[] = [],
  ) {
    super();
  }

  protected override doFunction() {
    this.holder?.invoke(this.instance, ...this.values);
  }
}
