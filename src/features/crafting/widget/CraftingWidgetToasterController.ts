import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { CraftResourceAssetTypes } from '#framework/enums/CraftResourceAssetTypes';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { CraftItemAssetTypes } from '../data/craftingEnums';
import type { CraftingBoxResourceInfo, CraftItemModel } from '../data/craftingModels';
import { CraftingWidgetItemUiControl, CraftingWidgetToasterUiControl } from './craftingWidgetControls';

/** Shows dishes beside the widget, or what the last box has brought. */
export class CraftingWidgetToasterController extends ViewController<CraftingWidgetToasterUiControl> {
  /** False while it shows a box. */
  shownDishes = false;
  private readonly dynamicAssetsProvider = this.owns(inject(ICraftingDynamicAssetsProvider));
  private dishes: readonly CraftItemModel[] = [];

  constructor() {
    super({ view: CraftingWidgetToasterUiControl });
  }

  get control() {
    return this.view;
  }

  setDishes(dishes: readonly CraftItemModel[]) {
    this.dishes = dishes;
  }

  async setMealsState() {
    this.shownDishes = true;
    this.view.nodes.titleText.text = this.dishes.length ? 'Next dishes' : 'All dishes are cooked!';
    const { Basic } = CraftItemAssetTypes;
    await this.fillAsync(
      this.dishes.map(({ key, resources }) => {
        const necessary = resources.reduce((sum, { necessaryCount }) => sum + necessaryCount, 0);
        const missing = resources.reduce((sum, { missingCount }) => sum + missingCount, 0);
        return {
          words: `${necessary - missing} / ${necessary}`,
          load: (holder, token) => this.dynamicAssetsProvider.loadCraftItemImageAsync(Basic, key, holder, token),
        };
      }),
    );
  }

  async setBoxState(resources: readonly CraftingBoxResourceInfo[]) {
    this.shownDishes = false;
    this.view.nodes.titleText.text = 'New ingredients!';
    const { Shelf } = CraftResourceAssetTypes;
    await this.fillAsync(
      resources.slice(0, 3).map(({ key, count }) => ({
        words: `x${count}`,
        load: (holder, token) => this.dynamicAssetsProvider.loadCraftResourceImageAsync(Shelf, key, holder, token),
      })),
    );
  }

  showCraftingDishHatsAsUsual() {
    for (const item of this.items) item.hatStates_Plain();
  }

  /** While the booster runs, each dish gets the doubled hat. */
  async showRibbonAndDoubleForEachMealAnimation() {
    for (const item of this.items) await item.hatStates_Double_Async(this.disposeToken);
  }

  private get items() {
    return this.view.nodes.itemsHolder.children.flatMap(({ control }) =>
      control instanceof CraftingWidgetItemUiControl ? control : [],
    );
  }

  private async fillAsync(entries: readonly ToasterEntry[]) {
    const { disposeToken: token, shownDishes } = this;
    const items = await whenAll(
      entries.map(async ({ words, load }) => {
        const item = await this.controls.createAndInitializeAsync(CraftingWidgetItemUiControl, { token });
        item.nodes.wordsText.text = words;
        await load(item.nodes.imageHolder, token);
        return item;
      }),
    );
    if (this.isDisposed || shownDishes !== this.shownDishes) {
      for (const item of items) item.dispose();
      return;
    }
    const { itemsHolder } = this.view.nodes;
    itemsHolder.removeAllChildren();
    for (const item of items) itemsHolder.addChild(item.rootNode);
  }
}

interface ToasterEntry {
  readonly words: string;
  readonly load: (holder: ContainerNode, token: CancellationToken) => Promise<unknown>;
}
