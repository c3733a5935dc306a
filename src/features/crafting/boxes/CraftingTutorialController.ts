import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import { craftingTutorial, craftingTutorialPageItem } from './CraftingBoxes.scene';

class CraftingTutorialUiControl extends ui(PopupV3Layout, craftingTutorial) {}

/** One page: a picture of the server over its words. */
export class CraftingTutorialPageItemUiControl extends ui(SceneUiControlBase, craftingTutorialPageItem) {
  /** It holds the picture of the page. */
  readonly holder = this.nodes.backgroundPlaceholder;
}

/** Explains the trucks, from the first box of ingredients to the prize of a stage. */
export class CraftingTutorialController extends howToPlay({ view: CraftingTutorialUiControl, pages: 4 }) {
  private readonly dynamicAssetsProvider = this.owns(inject(ICraftingDynamicAssetsProvider));

  /** A page goes on without its picture. */
  protected override async createPageAsync(page: number) {
    const { disposeToken: token, dynamicAssetsProvider: assets } = this;
    const item = await this.controls.createAndInitializeAsync(CraftingTutorialPageItemUiControl, { token });
    item.nodes.pageStates.postStateMachineEvent(`Page${page}`);
    await guardAsync(this, 'Could not load a picture of the tutorial', async () => {
      const art = await assets.getCraftingTutorialArtModelAsync(token);
      await assets.loadImageAsync(art.get(`page${page}`), item.holder, token);
    });
    return item;
  }
}
