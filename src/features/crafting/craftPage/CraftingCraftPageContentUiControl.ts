import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { BoundsCalculateOption } from '#engine/nodes/nodeEnums';
import { CraftItemCompletionStates } from '../data/craftingEnums';
import { craftingCraftPageContent } from './CraftingCraftPage.scene';
import { CraftingCraftPageItemUiControl } from './CraftingCraftPageItemUiControl';

/** How the plates overlap, in widths of the dish control. Together with their free space this spaces them evenly. */
const plateSpacings: Readonly<Record<number, number>> = { 3: -1.25, 4: -0.85, 5: -0.25 };

/** The counter of a truck, with a customer at either side. */
export class CraftingCraftPageContentUiControl extends ui(SceneUiControlBase, craftingCraftPageContent, {
  bubbleChatLeftClicked: 'bubbleChatLeftButton',
  bubbleChatRightClicked: 'bubbleChatRightButton',
  dishLeftClicked: 'dishLeftBtn',
  dishRightClicked: 'dishRightBtn',
}) {
  /** The plates are built on it. */
  get craftResourceContainer() {
    return this.nodes.resourceContainer;
  }

  setItemsOffset(ingredients: number) {
    const { craftItemHolder, resourceContainer } = this.nodes;
    const dish = craftItemHolder.getFirstChild(CraftingCraftPageItemUiControl)?.rootNode;
    if (!dish) return;
    const { width } = dish.measureBounds(BoundsCalculateOption.IncludeNonEmpty);
    resourceContainer.horizontalSpacing = Math.trunc((plateSpacings[ingredients] ?? 0) * width);
  }

  // The customers.

  /** Whether the dishes of the left and of the right customer can be served. */
  setBubbleChatButtonsState(first: CraftItemCompletionStates, second: CraftItemCompletionStates) {
    const { bubbleBtnStates, bubbleBtnbubbleBtnStates } = this.nodes;
    bubbleBtnStates.postStateMachineEvent(labelOf(first));
    bubbleBtnbubbleBtnStates.postStateMachineEvent(labelOf(second));
  }

  /** A place without a customer stays empty. */
  async playCustomersIntroAnimationAsync(token?: CancellationToken) {
    const { leftCustomerStates, leftBubbleStates, rightCustomerStates, rightBubbleStates } = this.nodes;
    const places = [leftCustomerStates, leftBubbleStates, rightCustomerStates, rightBubbleStates];
    const taken = places.filter((states) => !states.isInState('Hide'));
    await whenAll(taken.map((states) => states.postStateMachineEventAsync('Intro', token)));
  }

  async playLeftCustomerIntroAsync(withTips: boolean, token?: CancellationToken) {
    const customer = withTips ? this.leftCustomerStates_IntroWithTips_Async : this.leftCustomerStates_Intro_Async;
    await whenAll([customer.call(this, token), this.leftBubbleStates_Intro_Async(token)]);
  }

  async playRightCustomerIntroAsync(withTips: boolean, token?: CancellationToken) {
    const customer = withTips ? this.rightCustomerStates_IntroWithTips_Async : this.rightCustomerStates_Intro_Async;
    await whenAll([customer.call(this, token), this.rightBubbleStates_Intro_Async(token)]);
  }

  hideCustomer(index: number) {
    if (index) {
      this.rightCustomerStates_Hide();
      this.rightBubbleStates_Hide();
    } else {
      this.leftCustomerStates_Hide();
      this.leftBubbleStates_Hide();
    }
  }

  showCustomer(index: number) {
    if (index) {
      this.rightCustomerStates_Default();
      this.rightBubbleStates_Default();
    } else {
      this.leftCustomerStates_Default();
      this.leftBubbleStates_Default();
    }
  }
}

function labelOf(state: CraftItemCompletionStates) {
  if (state === CraftItemCompletionStates.CanNotBeCrafted) return 'View';
  return state === CraftItemCompletionStates.CanBeCraftedWithBuying ? 'ShopAndPrep' : 'Prep';
}
