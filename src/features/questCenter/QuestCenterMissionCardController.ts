import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { guardAsync } from '#core/tasks/tasks';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { Challenges2Formatter } from '../common/quests/Challenges2Formatter';
import { type QuestModel, QuestModelExtensions, QuestStatusTypes } from '../common/quests/questModels';
import { IQuestPrizes } from '../common/quests/questServices';
import { writeAmounts } from '../common/quests/writeAmounts';
import { questCenterMissionCard } from './QuestCenter.scene';
import { QuestCenterExceptionHandler } from './QuestCenterExceptionHandler';
import { injectShortIcons, QuestCenterRewardsTooltipController } from './QuestCenterRewardsTooltipController';

const { isActive, isProbability } = QuestModelExtensions;
const rewardsOnCard = 2;
const looks = {
  [QuestStatusTypes.Closed]: 'Locked',
  [QuestStatusTypes.Open]: 'Active',
  [QuestStatusTypes.Active]: 'Active',
  [QuestStatusTypes.Claim]: 'Claim',
  [QuestStatusTypes.Collected]: 'Collected',
} as const;

export class QuestCenterMissionCardUiControl extends ui(SceneUiControlBase, questCenterMissionCard, {
  letsGoButtonClicked: 'letsGoBtn',
  collectButtonClicked: 'collectBtn',
  showMoreRewardsClicked: 'moreBtn',
}) {
  showQuest(quest: QuestModel) {
    const { nodes } = this;
    const { achieved, required, progress } = quest.target;
    const spinsLeft = quest.spins - quest.spinsPerformed;
    nodes.goalIcon.spriteRenderer.frame = quest.goalType;
    nodes.missionTxt.text = Challenges2Formatter.describe(quest);
    nodes.spinsLeftTxt.text =
      isActive(quest) && spinsLeft > 0 ? Challenges2Formatter.formatRemainingSpins(spinsLeft) : '';
    nodes.quantityStates.postStateMachineEvent(writeAmounts(nodes, achieved, required, progress));
    nodes.progressbar.numeric.setValues(0, progress / 100, 1);
    nodes.cardStates.postStateMachineEvent(looks[quest.status]);
    nodes.bonusStates.postStateMachineEvent(isProbability(quest) ? 'Show' : 'Hide');
  }
}

/** The card of one quest: its progress, its prizes, and the button for its next step. */
export class QuestCenterMissionCardController extends ViewController<QuestCenterMissionCardUiControl> {
  readonly letsGo = new Signal<[quest: QuestModel]>();
  private readonly prizes = inject(IQuestPrizes);
  private readonly controllers = inject(IControllerFactory);
  private readonly icons = injectShortIcons();
  private tooltip: Promise<QuestCenterRewardsTooltipController> | undefined;

  constructor(
    public questModel: QuestModel,
    private readonly place: number,
  ) {
    super({ view: QuestCenterMissionCardUiControl, errors: QuestCenterExceptionHandler });
  }

  updateDataComponent(quest: QuestModel) {
    this.questModel = quest;
    this.view.showQuest(quest);
  }
  protected override async onInitializeAsync() {
    const { view, questModel: quest } = this;
    const { height } = view.rootNode.boundingRect;
    view.rootNode.transformModel.y = this.place * (height + 8);
    view.showQuest(quest);
    view.letsGoButtonClicked.add(() => this.letsGo.emit(this.questModel), this);
    view.collectButtonClicked.add(
      () => this.prizes.showQuestPopupAsync(this.questModel),
      this,
      'Could not collect the prize',
    );
    view.showMoreRewardsClicked.add(this.showMoreRewardsAsync, this, 'Could not show the prizes');
    const more = quest.rewards.existingRewards.length - rewardsOnCard;
    view.nodes.moreTxt.text = `+${more}`;
    if (more > 0) view.moreStates_Show();
    await guardAsync(this, 'Could not show the prizes', () =>
      this.icons.buildIconsAsync(
        view.nodes.rewardsHolder,
        quest.rewards,
        BenefitIconSize.Small,
        undefined,
        undefined,
        rewardsOnCard,
        this.disposeToken,
      ),
    );
  }
  private async showMoreRewardsAsync() {
    this.tooltip ??= this.createTooltipAsync();
    (await this.tooltip).show();
  }
  private async createTooltipAsync() {
    const tooltip = await this.controllers
      .createEx(QuestCenterRewardsTooltipController, this.questModel.rewards, 260, 0)
      .withCanvas(this.view.rootNode)
      .buildAsync(this.disposeToken);
    this.addController(tooltip);
    return tooltip;
  }
}
