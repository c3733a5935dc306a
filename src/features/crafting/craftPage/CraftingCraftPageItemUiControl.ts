import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { CraftItemCompletionStates } from '../data/craftingEnums';
import { craftingCraftPageItem } from './CraftingCraftPage.scene';

/** The dish on the counter. */
export class CraftingCraftPageItemUiControl extends ui(SceneUiControlBase, craftingCraftPageItem, {
  craftClicked: 'craftBtn',
}) {
  private isOrdered = false;

  setData(state: CraftItemCompletionStates, isOrdered: boolean) {
    this.isOrdered = isOrdered;
    if (state === CraftItemCompletionStates.CanNotBeCrafted) this.craftBtn_DisBase();
    else this.craftBtn_Up();
    if (state === CraftItemCompletionStates.CanBeCraftedWithBuying) this.prepareButtonType_ShopAndPrepare();
    else this.prepareButtonType_Prepare();
  }

  /** Marks a dish for which a customer waits. */
  setOrderedState() {
    if (this.isOrdered) this.orderedStates_Show();
    else this.orderedStates_Hide();
  }
}
