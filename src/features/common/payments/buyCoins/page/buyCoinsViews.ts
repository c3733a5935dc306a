import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { QlmState } from '#framework/util/QlmStatusToStateConverter';
import type { BuyCoinsResult } from '../../pages/purchaseRecords';
import { buyCoinsPopup, buyLine } from './BuyCoins.scene';

export class BuyCoinsPopupUiControl extends ui(PopupV3Layout<BuyCoinsResult>, buyCoinsPopup, {
  closeClicked: 'closeBtn',
  halvernClicked: 'halvernBtn',
}) {
  get linesList() {
    return this.nodes.lines;
  }

  setHalvernEnabled(state: QlmState, status: string, level: string, reward: string) {
    this.nodes.halvernLabel.postStateMachineEvent(state);
    this.nodes.statusText.text = status;
    this.nodes.levelText.text = level;
    this.nodes.rewardText.text = reward;
  }

  setHalvernDisabled() {
    this.halvernLabel_Disabled();
  }
}

export class BuyLineUiControl extends ui(SceneUiControlBase, buyLine, {
  buyButtonClicked: 'buyBtn',
  iconsTooltipClicked: 'iconsBtn',
  bundleIconClicked: 'moreIconsBtn',
}) {
  show(lineNumber: number, coins: number, price: string) {
    this.nodes.coinsPicture.spriteRenderer.frame = lineNumber;
    this.setPrice(price);
    this.setCoins(coins);
  }

  setPrice(price: string) {
    this.nodes.priceText.text = price;
  }

  /** How many percent more coins a promo code gives; 0 without one. */
  showPromocode(percent: number) {
    this.nodes.promocodeText.text = `+${percent}%`;
    this.nodes.promocodeStates.postStateMachineEvent(percent > 0 ? 'Show' : 'Hide');
  }

  setCoins(coins: number) {
    this.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(Math.round(coins));
  }
}
