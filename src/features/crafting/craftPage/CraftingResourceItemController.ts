import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import { CraftResourceAssetTypes } from '#framework/enums/CraftResourceAssetTypes';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import type { ResourceItemDto } from '../data/craftingModels';
import { CraftingCraftPageResourceItemUiControl } from './CraftingCraftPageResourceItemUiControl';

/** How long a pressed plate tells its name. */
const nameTime = 1600;

/** Shows one ingredient of a dish. */
export class CraftingResourceItemController extends ViewController<CraftingCraftPageResourceItemUiControl> {
  /** The player lacks it, and has pressed its plate. */
  readonly missingResourceClicked = new Signal();
  itemsOnShelf = 1;
  shelfPosition = 0;
  model!: ResourceItemDto;
  private readonly dynamicResourceProvider = this.owns(inject(ICraftingDynamicAssetsProvider));

  constructor() {
    super({ view: CraftingCraftPageResourceItemUiControl });
  }

  protected override async onInitializeAsync() {
    const { view, shelfPosition, itemsOnShelf } = this;
    const { id, key, name, rarity, availableCount: gained, necessaryCount: required, missingCount } = this.model;
    view.setData({ id, shelfPosition, itemsOnShelf, gained, required, rarity, isAvailable: !missingCount });
    view.nodes.resourceNameText.text = name;
    this.servePresses(view.resourceItemClicked, this.tellAsync, 'Could not tell of an ingredient');
    const { resourceImageHolder } = view.nodes;
    const { Big } = CraftResourceAssetTypes;
    await this.dynamicResourceProvider.loadCraftResourceImageAsync(Big, key, resourceImageHolder, this.disposeToken);
  }

  playIntroAnimationAsync(token?: CancellationToken) {
    return this.view.playIntroAnimationAsync(token);
  }

  playCraftAnimationAsync(token?: CancellationToken) {
    return this.view.playCraftAnimationAsync(token);
  }

  playResourceReappearAnimationAsync(token?: CancellationToken) {
    return this.view.playResourceReappearAnimationAsync(token);
  }

  playBuyingCountAsync(token?: CancellationToken) {
    return this.view.playIngredientQuantityBuyAnimationAsync(token);
  }

  playPreparingCountAsync(token?: CancellationToken) {
    return this.view.playIngredientQuantityPrepAnimationAsync(token);
  }

  private async tellAsync(_resourceId: number) {
    if (this.model.missingCount) return this.missingResourceClicked.emit();
    await this.view.nameStates_Show_Async(this.disposeToken);
    await delay(nameTime, this.disposeToken);
    this.view.nameStates_Hide();
  }
}
