import { ui } from '#app/ui/controls/ui';
import { MessagePopup } from '../../common/popups/MessagePopup';
import { coinsPopup } from './coinsPopup';
import { tipJarEndPopup } from './CraftingPopups.scene';

class TipJarEndPopupUiControl extends ui(MessagePopup, tipJarEndPopup) {}

/** Tells what the customers' tips have paid. */
export class TipJarEndPopupController extends coinsPopup(TipJarEndPopupUiControl) {
  constructor(coins: number) {
    super(coins, 'Your customers thank you for every dish!');
  }
}
