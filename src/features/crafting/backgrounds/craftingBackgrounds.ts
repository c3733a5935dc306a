import { ViewController, type ViewSettings } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { CraftingErrorsEventStream } from '../data/craftingErrors';
import {
  craftingInsideTruckBackground,
  craftingMainBackground,
  craftingStorageBackground,
  craftingStoreBackground,
} from './CraftingBackgrounds.scene';

class CraftingMainPageBackgroundUiControl extends ui(SceneUiControlBase, craftingMainBackground) {}
class CraftingInsideTruckBackgroundUiControl extends ui(SceneUiControlBase, craftingInsideTruckBackground) {}
class CraftingStorageBackgroundUiControl extends ui(SceneUiControlBase, craftingStorageBackground) {}
class CraftingStoreBackgroundUiControl extends ui(SceneUiControlBase, craftingStoreBackground) {}

type Background = SceneUiControlBase & { readonly nodes: { readonly backgroundHolder: ContainerNode } };

/** Shows the picture that the server names behind a page. The page goes on without it. */
export abstract class CraftingBackgroundControllerBase<V extends Background> extends ViewController<V> {
  protected readonly craftingAssetsProvider = this.owns(inject(ICraftingDynamicAssetsProvider));
  private readonly errorsEventStream = inject(CraftingErrorsEventStream);

  constructor(settings: ViewSettings<V>) {
    super(settings);
  }

  protected abstract getBackgroundImageUrlAsync(token: CancellationToken): Promise<string | undefined>;

  protected override async onInitializeAsync() {
    const { craftingAssetsProvider, disposeToken, view } = this;
    try {
      const url = await this.getBackgroundImageUrlAsync(disposeToken);
      await craftingAssetsProvider.loadImageAsync(url, view.nodes.backgroundHolder, disposeToken);
    } catch (error) {
      if (isCanceled(error)) throw error;
      this.errorsEventStream.logToEventStream(error);
    }
  }
}

export class CraftingMainPageBackgroundController extends CraftingBackgroundControllerBase<CraftingMainPageBackgroundUiControl> {
  constructor() {
    super({ view: CraftingMainPageBackgroundUiControl });
  }

  showCraftingBoosterDimmer() {
    this.view.dimmerStates_ShowDimmer();
  }

  hideCraftingBoosterDimmer() {
    this.view.dimmerStates_OutroDimmer();
  }

  protected getBackgroundImageUrlAsync(token: CancellationToken) {
    return this.craftingAssetsProvider.getMainBackgroundImageUrlAsync(token);
  }
}
export class CraftingInsideTruckBackgroundController extends CraftingBackgroundControllerBase<CraftingInsideTruckBackgroundUiControl> {
  /** The key of the truck. */
  constructor(readonly truck: number) {
    super({ view: CraftingInsideTruckBackgroundUiControl });
  }

  protected getBackgroundImageUrlAsync(token: CancellationToken) {
    return this.craftingAssetsProvider.getTruckInsideImageUrlAsync(this.truck, token);
  }
}
export class CraftingStorageBackgroundController extends CraftingBackgroundControllerBase<CraftingStorageBackgroundUiControl> {
  constructor() {
    super({ view: CraftingStorageBackgroundUiControl });
  }

  protected getBackgroundImageUrlAsync(token: CancellationToken) {
    return this.craftingAssetsProvider.getStorageBackgroundImageUrlAsync(token);
  }
}
export class CraftingStoreBackgroundController extends CraftingBackgroundControllerBase<CraftingStoreBackgroundUiControl> {
  constructor() {
    super({ view: CraftingStoreBackgroundUiControl });
  }

  protected getBackgroundImageUrlAsync(token: CancellationToken) {
    return this.craftingAssetsProvider.getStoreBackgroundImageUrlAsync(token);
  }
}
