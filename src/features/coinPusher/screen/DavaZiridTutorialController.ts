import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { davaZiridTutorial, davaZiridTutorialPage, davaZiridTutorialPages } from '../CoinPusher.scene';
import { DavaZiridExceptionHandler } from '../data/DavaZiridExceptionHandler';

class DavaZiridTutorialUiControl extends ui(PopupV3Layout, davaZiridTutorial) {}
class DavaZiridTutorialPageUiControl extends ui(SceneUiControlBase, davaZiridTutorialPages) {}

/** One page, whose content is put into it. */
class DavaZiridTutorialPageItem extends ui(SceneUiControlBase, davaZiridTutorialPage) {
  readonly pageContentHolder = this.nodes.backgroundPlaceholder;
}

/** Tells how the coin pusher is played. */
export class DavaZiridTutorialController extends howToPlay({
  view: DavaZiridTutorialUiControl,
  errors: DavaZiridExceptionHandler,
  pages: 3,
}) {
  protected override async createPageAsync(page: number) {
    const token = this.disposeToken;
    const item = await this.controls.createAndInitializeAsync(DavaZiridTutorialPageItem, { token });
    const place = { parent: item.pageContentHolder, token };
    const content = await this.controls.createAndInitializeAsync(DavaZiridTutorialPageUiControl, place);
    content.nodes.lessons.postStateMachineEvent(`Page${page}`);
    return item;
  }
}
