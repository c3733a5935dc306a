import { customerSupportPopup } from './CustomerSupportPopup.scene';
import { GenericPopup } from './GenericPopup';

/**
 * Is shown after a purchase whose goods did not arrive. It closes with true when the player wants to contact support.
 */
export class CustomerSupportPopup extends GenericPopup {
  static override readonly scenes = [customerSupportPopup];

  override initializeComponents() {
    super.initializeComponents();
    this.withTitle('SORRY!')
      .withText(['Your payment went through ', "but the goods couldn't be delivered."])
      .withButtons(['CONTACT SUPPORT']);
  }
}
