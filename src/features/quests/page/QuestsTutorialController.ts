import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { tutorialPopup } from '#app/ui/popups/TutorialPopup';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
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

export class QuestsTutorialController extends tutorialPopup({
  view: QuestsTutorialUiControl,
  pages: pageTexts.length,
}) {
  private readonly pages = new QuestTutorialPageProvider();
  private shownPage: DailyQuestsTutorialPageItemUiControl | undefined;

  protected override async onInitializeAsync() {
    const { backBtn, nextBtn, closeBtn } = this.view.nodes;
    backBtn.clicked.add(() => this.tryChangePageAsync(this.currentPage - 1), this, 'Could not turn the page');
    nextBtn.clicked.add(() => this.tryChangePageAsync(this.currentPage + 1), this, 'Could not turn the page');
    closeBtn.clicked.add(this.view.dismiss, this.view);
    await this.changePageAsync(1);
  }
  protected async changePageAsync(page: number) {
    const next = this.owns(await this.pages.getPageAsync(DailyQuestsTutorialPageItemUiControl, page));
    this.disposeToken.throwIfCancellationRequested();
    const { pageHolder, backBtn, nextBtn } = this.view.nodes;
    this.shownPage?.dispose();
    (this.shownPage = next).fill();
    pageHolder.addChild(next.rootNode);
    backBtn.postStateMachineEvent(page > 1 ? 'Up' : 'Dis');
    nextBtn.postStateMachineEvent(page < this.maxPages ? 'Up' : 'Dis');
  }
}
