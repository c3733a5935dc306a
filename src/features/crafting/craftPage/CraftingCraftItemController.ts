import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { CraftItemAssetTypes } from '../data/craftingEnums';
import { ICraftingItemModelService } from '../data/CraftingItemModelService';
import type { CraftItemModel } from '../data/craftingModels';
import { CraftingCraftPageItemUiControl } from './CraftingCraftPageItemUiControl';

/** Shows a dish on the counter. */
export class CraftingCraftItemController extends ViewController<CraftingCraftPageItemUiControl> {
  readonly craftButtonClicked = new Signal();
  private readonly dynamicResourceProvider = this.owns(inject(ICraftingDynamicAssetsProvider));
  private readonly craftingItemModelService = inject(ICraftingItemModelService);

  constructor(readonly model: CraftItemModel) {
    super({ view: CraftingCraftPageItemUiControl });
  }

  protected override async onInitializeAsync() {
    const { model, view, disposeToken: token } = this;
    const { nodes } = view;
    nodes.nameText.text = model.name;
    if (model.completionProgress === 1) view.readyStates_Ready();
    view.setData(await this.craftingItemModelService.getCraftItemModelStateAsync(model), model.isOrdered);
    const { Crafted } = CraftItemAssetTypes;
    await this.dynamicResourceProvider.loadCraftItemImageAsync(Crafted, model.key, nodes.dishHolder, token);
    view.craftClicked.add(() => this.craftButtonClicked.emit(), this);
  }

  setCraftDefaultState() {
    this.view.craftItemStates_Default();
  }

  playCraftPageIntroAnimation(token?: CancellationToken) {
    return this.view.craftItemStates_Intro_Async(token);
  }

  playCookingAsync(token?: CancellationToken) {
    return this.view.craftItemStates_Cook_Async(token);
  }

  setOrderedState() {
    this.view.setOrderedState();
  }

  setPantrySelectToolTipCount(count: number) {
    this.view.nodes.neededText.text = `+${count}`;
  }

  playPantrySelectToolTipIntroAsync(token?: CancellationToken) {
    return this.view.pantrySelectToolTip_Show_Async(token);
  }

  enableCraftButton() {
    this.view.craftBtn_Up();
  }

  disableCraftButton() {
    this.view.craftBtn_DisBase();
  }
}
