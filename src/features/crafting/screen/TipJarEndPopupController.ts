import { ui } from '#app/ui/controls/ui';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { tipJarEndPopup } from './CraftingPopups.scene';

class TipJarEndPopupUiControl extends ui(MessagePopup, tipJarEndPopup) {}

/** Tells what the customers' tips have paid. */
export class TipJarEndPopupController extends messagePopup({
  view: TipJarEndPopupUiControl,
  errors: CraftingExceptionHandler,
}) {
  constructor(private readonly coins: number) {
    super({ lines: ['Your customers thank you for every dish!'] });
  }
  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    this.view.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(this.coins);
  }
}
