import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CraftingRecipeItem } from '#framework/api/crafting/craftingRecords';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { CraftItemAssetTypes } from '../data/craftingEnums';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { getKeyOrId } from '../data/craftingModels';
import { craftReadyPopup } from '../screen/CraftingPopups.scene';

export class CraftReadyPopupUiControl extends ui(PopupV3Layout<boolean>, craftReadyPopup, {
  closeClicked: 'closeBtn',
  laterClicked: 'laterBtn',
  cookClicked: 'cookBtn',
}) {
  override defaultResult = false;
}

/** Tells of a dish that can be cooked now. Its result is whether the player wants to cook it. */
export class CraftReadyPopupController extends popup({
  view: CraftReadyPopupUiControl,
  errors: CraftingExceptionHandler,
}) {
  private readonly assets = this.owns(inject(ICraftingDynamicAssetsProvider));

  constructor(
    private readonly craft: CraftingRecipeItem,
    private readonly isOrdered: boolean,
  ) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, craft, isOrdered } = this;
    view.nodes.nameText.text = craft.name ?? '';
    if (isOrdered) view.orderStates_Ordered();
    view.cookClicked.add(() => view.close(true), this);
    view.laterClicked.add(() => view.close(false), this);
    view.closeClicked.add(() => view.close(false), this);
    const key = getKeyOrId(craft.key, craft.id);
    await this.assets.loadCraftItemImageAsync(CraftItemAssetTypes.Basic, key, view.nodes.dishHolder, this.disposeToken);
  }
}
