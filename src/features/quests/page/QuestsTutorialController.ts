import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { QuestTutorialPageProvider } from '../QuestTutorialPageProvider';
import { questsTutorial, questsTutorialPage } from './Page.scene';

const pageTexts = [
  'Play any machine to finish your quests. New ones come every day.',
  'Each quest pays, and its points fill the weekly bar with more prizes.',
  'The Prime Pass adds a prime prize to every milestone of the bar.',
];

export class QuestsTutorialUiControl extends ui(PopupV3Layout<void>, questsTutorial) {}

export class DailyQuestsTutorialPageItemUiControl extends ui(SceneUiControlBase, questsTutorialPage) {
  constructor(
    node: ContainerNode,
    private readonly page: number,
  ) {
    super(node);
  }

  fill() {
    this.nodes.picture.spriteRenderer.frame = this.page - 1;
    this.nodes.pageTxt.text = pageTexts[this.page - 1]!;
  }
}

export class QuestsTutorialController extends howToPlay({
  view: QuestsTutorialUiControl,
  pages: pageTexts.length,
  restsAtEnd: true,
}) {
  private readonly pages = new QuestTutorialPageProvider();

  protected override async createPageAsync(number: number) {
    const page = await this.pages.getPageAsync(DailyQuestsTutorialPageItemUiControl, number);
    page.fill();
    return page;
  }
}
