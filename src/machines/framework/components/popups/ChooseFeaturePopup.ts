import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { PaytableEntry } from '../../core/answers/StartGameResponse';
import { chooseFeatureScene } from './Features.scene';
import { PaytableUtils } from './paytablePopups';

/** Closes with the index of the feature that the player has chosen, by one of the buttons "item0" and following. */
export abstract class ChooseFeaturePopupBase extends PopupV3Layout<number> {
  override defaultResult = 0;

  override initializeComponents() {
    for (const [index, button] of this.rootNode.findAllByPattern('item{0}', ButtonNode).entries()) {
      button.clicked.add(() => this.close(index), this);
    }
  }
}

export class ChooseFeaturePopup extends ui(ChooseFeaturePopupBase, chooseFeatureScene) {
  setPayTable(paytable: readonly PaytableEntry[]) {
    PaytableUtils.updateFreeSpinsCount(this.rootNode, paytable);
  }
}
