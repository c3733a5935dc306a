import { TypeExtensions } from '#engine/text/TypeExtensions';
import { GenericPopup } from './GenericPopup';

export class WelcomePopup extends GenericPopup {
  override initializeComponents() {
    super.initializeComponents();
    this.withTitle('Welcome!').withText(['Pick a machine and have fun.']);
  }
  init(coins: number): this {
    const gift = `${TypeExtensions.toCommaSeparatedString(coins)} coins`;
    return this.withText(['Here is a gift to get you started:', gift]).withButtons(['Collect']);
  }
}
