import { TypeExtensions } from '#engine/text/TypeExtensions';
import { GenericPopup } from './GenericPopup';

/** The place of the wrapped gift among the pictures of the popup. */
const giftSign = 1;

export class WelcomePopup extends GenericPopup {
  override initializeComponents() {
    super.initializeComponents();
    this.withTitle('Welcome!').withText(['Pick a machine and have fun.']);
  }
  init(coins: number): this {
    this.nodes.sign.spriteRenderer.frame = giftSign;
    const gift = `${TypeExtensions.toCommaSeparatedString(coins)} coins`;
    return this.withText(['Here is a gift to get you started:', gift]).withButtons(['Collect']);
  }
}
