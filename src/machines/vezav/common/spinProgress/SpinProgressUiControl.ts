import type { ControlNode } from '#engine/nodes/ControlNode';
import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { requiredNode } from '../../../framework/components/requiredNode';
import type { ISpinProgressUiControl } from './SpinProgressPanelController';

/** The card of `spinProgressCard`: a bar, and the steps in figures. */
export class SpinProgressUiControl implements ISpinProgressUiControl {
  private readonly bar: ProgressBarNode;
  private readonly count: TextRendererNode;
  private steps = 0;
  private size = 0;

  constructor(private readonly node: ControlNode) {
    this.bar = requiredNode(node, ProgressBarNode, 'progress_bar');
    this.count = requiredNode(node, TextRendererNode, 'progress_txt');
  }

  get progress() {
    return this.steps;
  }

  set progress(steps: number) {
    const wasFull = this.isFull;
    this.steps = steps;
    this.refresh();
    if (this.isFull !== wasFull) this.node.postStateMachineEvent(this.isFull ? 'full' : 'default');
  }

  setEnabled(isEnabled: boolean) {
    this.node.postStateMachineEvent(isEnabled ? 'default' : 'disabled');
  }

  async changeProgressBarSize(_from: number, to: number) {
    this.size = to;
    this.refresh();
    await this.node.postStateMachineEventAsync('resize');
  }

  resetProgressSize() {
    this.size = 0;
    this.refresh();
  }

  private get isFull() {
    return this.size > 0 && this.steps >= this.size;
  }

  private refresh() {
    this.bar.numeric.setValues(0, this.size ? this.steps / this.size : 0, 1);
    this.count.text = `${this.steps} / ${this.size}`;
  }
}
