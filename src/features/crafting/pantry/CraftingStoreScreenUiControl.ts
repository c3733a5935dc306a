import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { craftingStoreScreen } from './CraftingPantry.scene';
import { createShelvesScrollArea } from './shelves';

/** The pantry with its shelves and the cart. */
export class CraftingStoreScreenUiControl extends ui(SceneUiControlBase, craftingStoreScreen, {
  closeClicked: 'closeBtn',
  infoClicked: 'infoBtn',
  moreInfoClicked: 'moreInfoBtn',
  checkoutClicked: 'checkoutBtn',
}) {
  override initializeComponents() {
    this.nodes.scrollBar.visible = false; // until the shelves are there, and higher than the page
  }

  setCartCheckedCount(count: number) {
    this.nodes.cartText.text = String(count);
  }

  setCheckoutButtonEnable(isEnabled: boolean) {
    if (isEnabled) this.checkoutBtn_Up();
    else this.checkoutBtn_Dis();
  }

  setPicksLeft(count: number) {
    this.nodes.picksText.text = count === 1 ? '1 pick left' : `${count} picks left`;
  }

  createScrollArea() {
    createShelvesScrollArea(this.nodes);
  }

  async playOutroAnimationAsync(cartItemsCount: number, token?: CancellationToken) {
    this.nodes.takenText.text = cartItemsCount === 1 ? '1 ingredient' : `${cartItemsCount} ingredients`;
    await this.outroStates_Outro_Async(token);
  }
}
