import type { ViewSettings } from '#app/ui/controllers/ViewController';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { type MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { CraftingExceptionHandler } from '../data/craftingErrors';

type CoinsView = MessagePopup & { readonly nodes: { readonly coinsText: TextRendererNode } };

/** Makes the base of a popup that tells of coins: `class JarPopup extends coinsPopup(JarPopupUiControl) { … }`. */
export function coinsPopup<V extends CoinsView>(view: ViewSettings<V>['view']) {
  abstract class CoinsPopupController extends messagePopup({ view, errors: CraftingExceptionHandler }) {
    constructor(
      private readonly coins: number,
      line: string,
    ) {
      super({ lines: [line] });
    }

    protected override async onInitializeAsync() {
      await super.onInitializeAsync();
      this.view.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(this.coins);
    }
  }
  return CoinsPopupController;
}
