import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { CraftResourceAssetTypes } from '#framework/enums/CraftResourceAssetTypes';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import type { ResourceItemDto } from '../data/craftingModels';
import { craftingStorageItem, craftingStoragePage } from './CraftingStorage.scene';

class CraftingStoragePageUiControl extends ui(PopupV3Layout<void>, craftingStoragePage, { closeClicked: 'closeBtn' }) {}
export class CraftingStorageItemUiControl extends ui(LayoutElementUiControl, craftingStorageItem) {}

const itemsOnShelf = 6;

/** All ingredients that the player has. */
export class CraftingStoragePageController extends popup({
  view: CraftingStoragePageUiControl,
  errors: CraftingExceptionHandler,
}) {
  private readonly uiControls = inject(IUiControlFactory);
  private readonly assets = this.owns(inject(ICraftingDynamicAssetsProvider));
  private readonly craftingDataProvider = inject(ICraftingDataProvider);

  protected override async onInitializeAsync() {
    const { view } = this;
    view.closeClicked.add(() => view.close(), this);
    const resources = await this.craftingDataProvider.getAllResourcesFromCacheAsync();
    const items = await whenAll(resources.map((resource) => this.createItemAsync(resource)));
    for (const [index, item] of items.entries())
      (index < itemsOnShelf ? view.nodes.upperShelf : view.nodes.lowerShelf).addChild(item.rootNode);
  }
  private async createItemAsync({ key, availableCount }: ResourceItemDto) {
    const { disposeToken: token } = this;
    const item = await this.uiControls.createAndInitializeAsync(CraftingStorageItemUiControl, { token });
    const { countText, resourceImageHolder } = item.nodes;
    countText.text = String(availableCount);
    await this.assets.loadCraftResourceImageAsync(CraftResourceAssetTypes.Shelf, key, resourceImageHolder, token);
    return item;
  }
}
