import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { walkthrough } from '#app/ui/walkthrough/WalkthroughController';
import { DAY } from '#core/dates';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { QuestItemUiControl } from '../../common/quests/QuestItemUiControl';
import { QuestMachineOpener } from '../../common/quests/QuestMachineOpener';
import type { QuestModel } from '../../common/quests/questModels';
import { IChallenges2DataProviderReader } from '../../common/quests/questServices';
import { injectSmallIcons, rewardsOnCard } from '../page/cardIcons';
import {
  Challenges2MilestonesBarController,
  Challenges2MilestonesBarSource,
} from '../pass/Challenges2MilestonesBarController';
import { Challenges2WalkthroughErrorHandler } from '../questErrors';
import { mainPages, walkthroughMainPage } from './Walkthrough.scene';

const clicks = { nextClicked: 'nextBtn', closeClicked: 'closeBtn' } as const;
export class Challenges2WalkthroughMainPageScreen extends ui(PopupV3Layout, walkthroughMainPage, clicks) {
  setTimerOnNinthPage(left: number) {
    this.nodes.timerTxt.text = shortTime(left % DAY);
  }
}

/** Explains the page with the player's own quests and bar. A page that would have nothing to show is left out. */
export class Challenges2WalkthroughMainPageController extends walkthrough({
  view: Challenges2WalkthroughMainPageScreen,
  errors: Challenges2WalkthroughErrorHandler,
}) {
  readonly stepsActions = mainPages.map((page) => (token: CancellationToken) => this.showPageAsync(page, token));
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly controllers = inject(IControllerFactory);
  private readonly icons = injectSmallIcons();
  private readonly countdown = this.owns(new CountdownWrapper());
  private readonly machine = new QuestMachineOpener();
  private playedQuest: QuestModel | undefined;

  protected override async onInitializeAsync() {
    const { view, provider } = this;
    const { nodes } = view;
    // The quests, the bar and the special quest come in separate answers, and a page without its subject is left out.
    if (!provider.isQuestsLoaded || !provider.milestonesBarModel || !provider.probabilityQuest) {
      await provider.updateChallenges2StatesAsync();
    }
    const { quests, probabilityQuest } = provider;
    this.highlight();
    view.closeClicked.add(view.dismiss, view);
    await this.createItemAsync(quests?.activeQuest, nodes.dq1Holder);
    await this.createItemAsync(quests?.dailyQuests[1], nodes.dqLockedHolder);
    for (const holder of provider.milestonesBarModel ? [nodes.dqBingeBar1Holder, nodes.dqBingeBar2Holder] : []) {
      const bar = this.controllers.createEx(
        Challenges2MilestonesBarController,
        Challenges2MilestonesBarSource.Walkthrough,
      );
      this.addController(await bar.withCanvas(holder).buildAsync(this.disposeToken));
    }
    await this.createItemAsync(quests?.activeQuest, nodes.dQgoHolder, (quest) => this.play(quest));
    if (!quests || !probabilityQuest) return;
    view.amazingContentStates_IntroPop();
    await this.createItemAsync(probabilityQuest, nodes.vipQuestHolder);
    this.countdown.initialize((left) => view.setTimerOnNinthPage(left), quests.dailyExpirationDate);
  }

  protected override async onStartAsync() {
    const isFinished = await super.onStartAsync();
    if (this.playedQuest) this.machine.openFor(this.playedQuest);
    return isFinished;
  }

  private async showPageAsync(page: (typeof mainPages)[number], token: CancellationToken) {
    const { nodes, nextClicked } = this.view;
    const holders: Partial<Record<typeof page, ContainerNode>> = {
      Page3: nodes.dq1Holder,
      Page4: nodes.dqLockedHolder,
      Page6: nodes.dqBingeBar1Holder,
      Page7: nodes.dqBingeBar2Holder,
      Page8: nodes.dQgoHolder,
      Page9: nodes.vipQuestHolder,
    };
    if (holders[page]?.children.length === 0) return;
    nodes.pageStates.postStateMachineEvent(page);
    await this.waitForPressAsync(nextClicked, token);
  }

  /** Without a handler the card has no button. */
  private async createItemAsync(
    quest: QuestModel | undefined,
    parent: ContainerNode,
    onPlay?: (quest: QuestModel) => void,
  ) {
    if (!quest) return;
    const token = this.disposeToken;
    const item = await this.controls.createAndInitializeAsync(QuestItemUiControl, { parent, token });
    item.showQuest(quest);
    if (onPlay) item.playButtonClickedEvent.add(() => onPlay(quest), this);
    else item.questButtonStates_InactiveBtn();
    await guardAsync(this, 'Could not show the prizes', () =>
      this.icons.buildIconsAsync(item.nodes.rewardsHolder, quest.rewards, {
        size: BenefitIconSize.Small,
        maxCount: rewardsOnCard,
        token,
      }),
    );
  }

  /** A machine for the quest opens after the last page. */
  private play(quest: QuestModel) {
    this.playedQuest = quest;
    this.view.nextClicked.emit();
  }
}
