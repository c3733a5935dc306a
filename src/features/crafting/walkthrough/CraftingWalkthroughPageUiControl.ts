import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { craftingWalkthroughPage } from './CraftingWalkthrough.scene';

/** The entries of the dish's ingredients, in the order of the four plates. */
const places = [2, 1, 3, 0];

/** The cook with a new player's first dish. */
export class CraftingWalkthroughPageUiControl extends ui(SceneUiControlBase, craftingWalkthroughPage, {
  collectButtonClicked: 'collectBtn',
  prepareButtonClicked: 'prepareBtn',
  readyButtonClicked: 'readyBtn',
  closeClicked: 'closeBtn',
}) {
  /** How many of each ingredient are left when the dish is made. */
  private resourcesAfterPrepare: readonly number[] = [];

  /** Takes two numbers for each ingredient: how many there are, and how many the dish needs. */
  setResourceQuantities(quantities: readonly number[]) {
    const pairs = Array.from({ length: quantities.length / 2 }, (_none, index) => quantities.slice(2 * index));
    this.show(pairs.map(([available]) => available!));
    this.resourcesAfterPrepare = pairs.map(([available, necessary]) => available! - necessary!);
  }

  onResourcesConsumed() {
    this.show(this.resourcesAfterPrepare);
  }

  setItemModels(coins: number) {
    this.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(coins);
  }

  /** Where the picture of an ingredient stands. */
  holderOf(entry: number): ContainerNode | undefined {
    const { food1Holder, food2Holder, food3Holder, food4Holder } = this.nodes;
    return [food1Holder, food2Holder, food3Holder, food4Holder][places.indexOf(entry)];
  }

  private show(quantities: readonly number[]) {
    const { resourceGainedQuantity, resourceGainedQuantity2, resourceGainedQuantity3, resourceGainedQuantity4 } =
      this.nodes;
    const texts = [resourceGainedQuantity, resourceGainedQuantity2, resourceGainedQuantity3, resourceGainedQuantity4];
    for (const [index, text] of texts.entries()) text.text = String(quantities[places[index]!] ?? 0);
  }
}
