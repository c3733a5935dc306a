import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { halvernTooltip } from './HalvernTooltip.scene';

/** Tells how many credits of the loyalty programme a purchase earns. */
export class HalvernTooltipUiControl extends ui(SceneUiControlBase, halvernTooltip) {
  setAmountLineData(getAmount: () => number) {
    this.nodes.amountText.text = `+${TypeExtensions.toCommaSeparatedString(getAmount())}`;
  }
}
