import { TypeExtensions } from '#engine/text/TypeExtensions';
import { ui } from '../../controls/ui';
import { NavigationSettings } from '../../screen/NavigationSettings';
import { PopupV3Layout } from '../PopupV3Layout';
import { welcomePopup } from './WelcomePopup.scene';

/** Greets a new player, and names the coins that the account starts with. */
export class WelcomePopup extends ui(PopupV3Layout<boolean>, welcomePopup) {
  override readonly navigationSettings = new NavigationSettings(true);

  override initializeComponents() {
    this.nodes.okBtn.clicked.add(() => this.close(true), this);
  }

  init(coins: number): this {
    this.giftStates_Coins();
    this.nodes.coinsText.text = `${TypeExtensions.toCommaSeparatedString(coins)} coins`;
    return this;
  }
}
