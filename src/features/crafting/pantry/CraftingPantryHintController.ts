import { ui } from '#app/ui/controls/ui';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { craftingPantryHint } from './CraftingPantry.scene';

class CraftingPantryHintUiControl extends ui(MessagePopup, craftingPantryHint) {}

/** Tells how the pantry works. */
export class CraftingPantryHintController extends messagePopup({ view: CraftingPantryHintUiControl }) {
  constructor() {
    super({
      lines: [
        'Choose the ingredients that you need.',
        'Each pick takes one of them.',
        'Boxes of ingredients bring new picks.',
      ],
    });
  }
}
