import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { IFramePulse } from '#engine/scene/IFramePulse';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { linearAction } from '../linearAction';

/** Counts several prizes up together. */
export class PrizeCountUpAnimator {
  private readonly actions: AbstractAction[] = [];
  private readonly activator: ActionActivator;

  constructor(pulse: IFramePulse) {
    this.activator = new ActionActivator(pulse);
  }

  addAction(view: { setText(text: string): void }, from: number, to: number) {
    const show = (value: number) => view.setText(TypeExtensions.toCommaSeparatedString(Math.round(value)));
    this.actions.push(linearAction(2000, from, to, show));
  }
  processActions() {
    if (!this.actions.length) return;
    this.activator.end();
    this.activator.action = new ParallelInterval(this.actions.splice(0));
    this.activator.start();
  }
  deinitialize() {
    this.activator.stop();
  }
}
