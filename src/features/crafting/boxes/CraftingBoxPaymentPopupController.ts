import { ui } from '#app/ui/controls/ui';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { craftingBoxHint } from './CraftingHints.scene';

class CraftingBoxHintUiControl extends ui(MessagePopup, craftingBoxHint) {}

/** Opens at "Ingredients". While no boxes are for sale, it tells where they come from. */
export class CraftingBoxPaymentPopupController extends messagePopup({ view: CraftingBoxHintUiControl }) {
  constructor() {
    super({
      lines: ['Your trucks find a box of ingredients', 'whenever you have spun for a while.', 'Play any machine!'],
    });
  }
}
