import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { pachinkoTutorial, pachinkoTutorialPage } from '../Pachinko.scene';

export class PachinkoTutorialPopupUiControl extends ui(PopupV3Layout, pachinkoTutorial) {}

export class PachinkoTutorialPageItemUiControl extends ui(SceneUiControlBase, pachinkoTutorialPage) {
  setPage(page: number) {
    this.nodes.pages.postStateMachineEvent(`Page${page}`);
  }
}

/** Explains the game. A failure never holds the player up. */
export class PachinkoTutorialPopupController extends howToPlay({ view: PachinkoTutorialPopupUiControl, pages: 3 }) {
  protected override async createPageAsync(number: number) {
    const place = { pathValues: [String(number)], token: this.disposeToken };
    const page = await this.controls.createAndInitializeAsync(PachinkoTutorialPageItemUiControl, place);
    page.setPage(number);
    return page;
  }
}
