import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import type { ITextHolder } from '#engine/scene/actions/CountingTextAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { IFramePulse } from '#engine/scene/IFramePulse';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { linearAction } from '../linearAction';
import { requiredNode } from '../requiredNode';

export class IndexedJackpotItemView {
  private readonly text: ITextHolder;

  constructor(
    private readonly node: ControlNode,
    readonly index: number,
  ) {
    this.text = requiredNode(node, TextRendererNode, 'JP_txt');
  }

  setText(text: string) {
    this.text.text = text;
  }

  setState(isActive: boolean) {
    this.node.postStateMachineEvent(isActive ? 'default' : 'dimmed');
  }
}

export class JackpotWinLineView {
  constructor(
    private readonly winArea: ControlNode,
    private readonly line: ControlNode,
    private readonly amount: ITextHolder,
  ) {}

  setWin(amount: number) {
    this.amount.text = TypeExtensions.toCommaSeparatedString(amount);
  }

  win() {
    this.winArea.postStateMachineEvent('jackpot');
    this.line.postStateMachineEvent('win');
  }

  dim() {
    this.line.postStateMachineEvent('dim');
  }

  reset() {
    this.line.postStateMachineEvent('default');
  }
}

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
