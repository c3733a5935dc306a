import { TypeExtensions } from '../../../engine/text/TypeExtensions';
import { GenericPopup } from './GenericPopup';

export class WelcomePopup extends GenericPopup {
  init(coins: number): this {
    const gift = `${TypeExtensions.toCommaSeparatedString(coins)} coins`;
    return this.withTitle('Welcome!').withText(['Here is a gift to get you started:', gift]).withButtons(['Collect']);
  }
}
