import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { awmTotalWin } from './AlwaysWin.scene';

export class AwmTotalWinPopupUiControl extends ui(PopupV3Layout<boolean>, awmTotalWin) {
  override initializeComponents() {
    super.initializeComponents();
    this.nodes.collectBtn.clicked.add(() => this.close(true), this);
  }

  setTotal(total: number, extra: number) {
    const { totalText, partsText } = this.nodes;
    const amountText = TypeExtensions.toCommaSeparatedString;
    totalText.text = amountText(total);
    partsText.text = extra ? formatComposite(partsText.text, amountText(total - extra), amountText(extra)) : '';
  }
}
