import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { awmTotalWin } from './AlwaysWin.scene';

export class AwmTotalWinPopupUiControl extends ui(PopupV3Layout<boolean>, awmTotalWin) {
  override initializeComponents() {
    super.initializeComponents();
    this.nodes.collectBtn.clicked.add(() => this.close(true), this);
  }
  setTotal(total: number) {
    this.nodes.totalText.text = TypeExtensions.toCommaSeparatedString(total);
  }
}
