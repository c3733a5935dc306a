import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { howToPlay } from '../common/tutorials/HowToPlayPopup';
import { questCenterTutorial, questCenterTutorialPage } from './QuestCenter.scene';
import { QuestCenterDynamicAssetsProvider } from './QuestCenterDynamicAssetsProvider';

const pageTexts = [
  'Play any machine to finish your quests. New ones come every day.',
  'Quests pay points. They fill the bar and bring more prizes.',
  'The Prime Pass adds a second row of prizes, also for what you have reached.',
];

class QuestCenterTutorialUiControl extends ui(PopupV3Layout<void>, questCenterTutorial) {}
class QuestCenterTutorialPageUiControl extends ui(SceneUiControlBase, questCenterTutorialPage) {}

/** Each page shows the server's picture, or without one that of its scene. */
export class QuestCenterTutorialController extends howToPlay({
  view: QuestCenterTutorialUiControl,
  pages: pageTexts.length,
}) {
  private readonly art = this.owns(inject(QuestCenterDynamicAssetsProvider));

  protected override async createPageAsync(number: number) {
    const { disposeToken: token } = this;
    const page = await this.controls.createAndInitializeAsync(QuestCenterTutorialPageUiControl, { token });
    page.nodes.picture.spriteRenderer.frame = number - 1;
    page.nodes.pageTxt.text = pageTexts[number - 1]!;
    await guardAsync(this, 'Could not show a picture of the tutorial', async () => {
      if (await this.art.loadTutorialPageAsync(number, page.nodes.placeholderPage, token)) page.pictureStates_Loaded();
    });
    return page;
  }
}
