import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { BottomPanelTabButtonUiControl } from '../../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../../common/bottomPanel/TabButtonControllerBase';
import {
  Challenges2BarRegeneratedEvent,
  Challenges2QuestStateUpdatedEvent,
  Challenges2QuestsUpdatedEvent,
  Challenges2SpecialStateUpdateEvent,
} from '../../common/quests/questEvents';
import { QuestModelExtensions } from '../../common/quests/questModels';
import { IChallenges2DataProviderReader } from '../../common/quests/questServices';
import { Challenges2FeatureController, Challenges2LobbyIconGate } from '../Challenges2FeatureController';
import { questsTabButton } from './Page.scene';
import { QuestTooltipController } from './QuestTooltipController';

export class QuestsTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, questsTabButton) {}

/** Its bubble counts the quests that wait for their claim. */
export class QuestsTabButtonController extends tabButton({
  view: QuestsTabButtonUiControl,
  gate: Challenges2LobbyIconGate,
}) {
  override readonly handle = handles(
    this,
    ...[Challenges2QuestsUpdatedEvent, Challenges2QuestStateUpdatedEvent, Challenges2SpecialStateUpdateEvent].map(
      (type) => on<object>(type, () => this.setButtonStateInternalAsync()),
    ),
    on(Challenges2BarRegeneratedEvent, this.showResetTooltipAsync, 'Could not show the reset tooltip'),
  );
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly feature = inject(Challenges2FeatureController);
  private readonly controllers = inject(IControllerFactory);
  private resetTooltip: Promise<QuestTooltipController> | undefined;

  protected override async setButtonStateAsync() {
    const { quests, specialQuests, probabilityQuest } = this.provider;
    this.view.setStateReady();
    this.showTipBubbleWithCount(
      [quests?.currentQuest, specialQuests?.currentQuest, probabilityQuest].filter(QuestModelExtensions.isClaimable)
        .length,
    );
  }
  protected onTabButtonClicked() {
    this.feature.openChallenges2(BlockingActionSource.UserClick);
  }

  private async showResetTooltipAsync() {
    (await (this.resetTooltip ??= this.createResetTooltipAsync())).show();
  }
  private async createResetTooltipAsync() {
    const builder = this.controllers.createEx(QuestTooltipController).withCanvas(this.view.nodes.tooltipHolder);
    const tooltip = await builder.buildAsync(this.disposeToken);
    this.addController(tooltip);
    return tooltip;
  }
}
