import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { CraftingStorageBackgroundController } from '../backgrounds/craftingBackgrounds';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { craftingStorageScreen } from './CraftingPantry.scene';
import { CraftingShelfController, CraftingStorageItemUiControl, createShelvesScrollArea, toShelves } from './shelves';

class CraftingStoragePageUiControl extends ui(PopupV3Layout<void>, craftingStorageScreen, {
  closeClicked: 'closeBtn',
}) {}

/** All ingredients that the player has, on the shelves of the storage. */
export class CraftingStoragePageController extends popup({
  view: CraftingStoragePageUiControl,
  errors: CraftingExceptionHandler,
}) {
  private readonly controllers = inject(IControllerFactory);
  private readonly craftingDataProvider = inject(ICraftingDataProvider);

  protected override async onInitializeAsync() {
    const { view } = this;
    view.closeClicked.add(() => view.close(), this);
    const shelves = toShelves(await this.craftingDataProvider.getAllResourcesFromCacheAsync());
    await this.addPartAsync(CraftingStorageBackgroundController, view.nodes.backgroundHolder);
    for (const shelf of shelves) {
      const { items } = await this.addPartAsync(
        CraftingShelfController<CraftingStorageItemUiControl>,
        view.nodes.shelfContainer,
        CraftingStorageItemUiControl,
        shelf,
      );
      for (const { control } of items)
        control.resourceItemClicked.add(() => control.shakeResourceItemAsync(this.disposeToken), this);
    }
    createShelvesScrollArea(view.nodes);
  }
  private async addPartAsync<A extends unknown[], C extends UiController<any>>(
    type: new (...values: A) => C,
    holder: ContainerNode,
    ...values: A
  ): Promise<C> {
    const part = await this.controllers
      .createEx<unknown, A, C>(type, ...values)
      .withCanvas(holder)
      .buildAsync(this.disposeToken);
    this.addController(part);
    return part;
  }
}
