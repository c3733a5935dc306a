import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { CraftingStorageBackgroundController } from '../backgrounds/craftingBackgrounds';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { craftingStorageScreen } from './CraftingPantry.scene';
import {
  CraftingShelfController,
  CraftingStorageItemUiControl,
  type CraftingStoragePageShelfModel,
  createShelvesScrollArea,
  toShelves,
} from './shelves';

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
    await whenAll([
      this.addPartAsync(CraftingStorageBackgroundController, view.nodes.backgroundHolder),
      ...shelves.map((shelf) => this.addShelfAsync(shelf)),
    ]);
    createShelvesScrollArea(view.nodes);
  }

  private async addShelfAsync(shelf: CraftingStoragePageShelfModel) {
    const type = CraftingShelfController<CraftingStorageItemUiControl>;
    const { shelfContainer } = this.view.nodes;
    const { items } = await this.addPartAsync(type, shelfContainer, CraftingStorageItemUiControl, shelf);
    for (const { control } of items) {
      control.resourceItemClicked.add(() => control.shakeResourceItemAsync(this.disposeToken), this);
    }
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
