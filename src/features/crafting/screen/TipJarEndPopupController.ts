import { ui } from '#app/ui/controls/ui';
import { MessagePopup } from '../../common/popups/MessagePopup';
import { coinsPopup } from './coinsPopup';
import { tipJarEndPopup } from './CraftingPopups.scene';

export class CraftingTipJarRewardPopupLayout extends ui(MessagePopup, tipJarEndPopup) {}

/** Tells what the customers' tips have paid. */
export class TipJarEndPopupController extends coinsPopup(CraftingTipJarRewardPopupLayout) {
  constructor(coins: number) {
    super(coins, 'Your customers thank you for every dish!');
  }
}
