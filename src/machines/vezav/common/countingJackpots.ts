import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { JackpotDataItem } from '../../framework/components/jackpots/JackpotPanelDataProvider';
import { JackpotItemView } from '../../framework/components/jackpots/panelItems';
import { linearAction } from '../../framework/components/linearAction';
import { requiredNode } from '../../framework/components/requiredNode';

const countingDuration = 30_000;

/** One pot of a panel, which counts up to `curValue`. A count that was interrupted goes on from what was shown last. */
export class CountingJackpotPanelItem extends JackpotItemView {
  curValue = 0;
  prevValue = 0;

  constructor(
    id: number,
    view: ControlNode,
    private readonly toWhole = Math.floor,
  ) {
    super(new JackpotDataItem(id), view, requiredNode(view, TextRendererNode, 'jp_txt'));
  }

  createCountingAnimation() {
    this.updateWinAmount(this.toWhole(this.prevValue));
    return linearAction(countingDuration, this.prevValue, this.curValue, (value) => this.countTo(value));
  }

  private countTo(value: number) {
    const amount = this.toWhole(value);
    if (amount !== this.toWhole(this.prevValue)) this.updateWinAmount(amount);
    this.prevValue = value;
  }
}
