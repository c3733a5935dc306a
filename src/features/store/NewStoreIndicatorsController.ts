import { IQlmController } from '#app/services/IQlmController';
import { UiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { QlmStatusToStateConverter } from '#framework/util/QlmStatusToStateConverter';
import { type INewStoreStampCardTooltipController, IStampCardViews } from '../common/stampCard/IStampCardViews';
import {
  type NewStoreMainScreen,
  NewStoreQlmIndicatorUiControl,
  NewStoreStampIndicatorUiControl,
  NewStoreTierTooltip,
} from './storeViews';

/** Drives the store's stamp card indicator and its loyalty indicator, with their tooltips. */
export class NewStoreIndicatorsController extends UiController {
  private readonly controls = inject(IUiControlFactory);
  private readonly qlm = inject.optional(IQlmController);
  private readonly stampCard = inject.optional(IStampCardViews);
  private stampTooltip: INewStoreStampCardTooltipController | undefined;
  private qlmTooltip: NewStoreTierTooltip | undefined;

  constructor(
    private readonly store: NewStoreMainScreen,
    private readonly highestCost: number,
  ) {
    super();
  }

  protected override onRun() {
    this.store.tooltipAreaClicked.add(this.onHideTooltipEvent, this);
    this.runAndForget(this.initializeStampAsync(), 'Could not show the stamp card indicator');
    this.runAndForget(this.initializeBrindlexRewardsAsync(), 'Could not show the loyalty indicator');
  }

  private async initializeStampAsync() {
    if (!this.stampCard) return;
    const { stampHolder: parent, stampTooltipHolder } = this.store.nodes;
    const token = this.disposeToken;
    this.stampTooltip = await this.stampCard.createStoreTooltipAsync(stampTooltipHolder, this.screen, token);
    this.addController(this.stampTooltip);
    this.stampTooltip.tooltipShowedEvent.add(this.onStampTooltipShowed, this);
    this.stampTooltip.hideTooltipEvent.add(this.onHideTooltipEvent, this);
    const indicator = await this.controls.createAndInitializeAsync(NewStoreStampIndicatorUiControl, { parent, token });
    indicator.stampButtonClick.add(this.onStampButtonClicked, this, 'Could not show the stamp card');
  }

  private async initializeBrindlexRewardsAsync() {
    const { qlm } = this;
    if (!qlm?.isEnabled || !qlm.currentStatus) return;
    const { qlmHolder: parent, qlmTooltipHolder } = this.store.nodes;
    const token = this.disposeToken;
    const tooltip = await this.controls.createAndInitializeAsync(NewStoreTierTooltip, {
      parent: qlmTooltipHolder,
      token,
    });
    tooltip.rootNode.visible = false;
    tooltip.show(
      QlmStatusToStateConverter.stateToString(qlm.currentStatus),
      qlm.getStatusPointsAmountForPurchase(this.highestCost),
    );
    this.qlmTooltip = tooltip;
    const indicator = await this.controls.createAndInitializeAsync(NewStoreQlmIndicatorUiControl, { parent, token });
    indicator.qlmButtonClick.add(this.onBrindlexRewardsClicked, this);
  }

  private onStampButtonClicked() {
    return this.stampTooltip?.showAsync();
  }

  private onStampTooltipShowed() {
    this.store.tooltipStates_Show();
  }

  private onBrindlexRewardsClicked() {
    this.qlmTooltip!.rootNode.visible = true;
    this.store.tooltipStates_Show();
  }

  private onHideTooltipEvent() {
    if (this.qlmTooltip) this.qlmTooltip.rootNode.visible = false;
    this.store.tooltipStates_Hide();
  }
}
