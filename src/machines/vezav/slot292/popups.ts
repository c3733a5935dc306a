import { IStageHolder } from '#app/stages/IStageHolder';
import { ui } from '#app/ui/controls/ui';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { runAndForget } from '#core/tasks/tasks';
import { ConditionConstants } from '../../framework/components/conditions/ConditionConstants';
import { IConditionProvider } from '../../framework/components/conditions/ConditionProvider';
import { FreeSpinsEndPopupDataProvider } from '../../framework/components/freeSpins/freeSpinsData';
import { FreeSpinsEndPopupControllerBase } from '../../framework/components/freeSpins/freeSpinsPopups';
import {
  AverageBetSuperFreeSpinsPopup,
  FreeSpinsEndPopupView,
} from '../../framework/components/freeSpins/freeSpinsViews';
import { UntypedPopupLayout } from '../../framework/components/popups/FeaturePopupLayout';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { FreeSpinsEndPopupData } from '../../framework/core/messages/freeSpinsMessages';
import { SlotEventsPopupIsClosed, SlotEventsPopupIsOpened } from '../../framework/core/messages/slotMessages';
import { SpinResponseFeatureExtensions } from '../../framework/net/features/SpinResponseFeatureExtensions';
import { ISlotUiControlFactory } from '../../framework/screen/controls/ISlotUiControlFactory';
import { SlotPopupController } from '../../framework/screen/popups/SlotPopupController';
import { WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { freeSpinsEndScene, maxWatermarksScene, superStartScene } from './Slot292.scene';
import { maxWatermarks } from './Slot292Config';

export interface IAverageBetDataProvider {
  getAverageBet(): number;
}
export const IAverageBetDataProvider = service<IAverageBetDataProvider>('IAverageBetDataProvider');

export class Slot292AverageBetDataProvider implements IAverageBetDataProvider {
  private readonly responseProvider = inject(IResponseProvider);

  getAverageBet() {
    const { current } = this.responseProvider;
    return SpinResponseFeatureExtensions.getAverageBet(current) * current.linesCount;
  }
}

export class Slot292SuperFreeSpinsStartPopup extends ui(AverageBetSuperFreeSpinsPopup, superStartScene) {}

export interface ISendMessageConditionProvider {
  isConditionSatisfied(): boolean;
}
export const ISendMessageConditionProvider = service<ISendMessageConditionProvider>('ISendMessageConditionProvider');

export class FreeSpinsEndCondition implements ISendMessageConditionProvider {
  private readonly condition = inject(IConditionProvider).getCondition(ConditionConstants.IS_FREE_SPINS_END);

  isConditionSatisfied() {
    return this.condition.isSatisfied();
  }
}

/** The popup at the end of free spins tells the win of the last one. */
export class Slot292WinMessageSender extends WinMessageComponent {
  private readonly sendMessageConditionProvider = inject(ISendMessageConditionProvider);

  protected override sendWinMessage(current: SpinResponse, previous?: SpinResponse) {
    if (!this.sendMessageConditionProvider.isConditionSatisfied()) super.sendWinMessage(current, previous);
  }
}

export class Slot292FreeSpinsEndData extends FreeSpinsEndPopupData {
  watermarkWinCount = 0;
}
export class Slot292FreeSpinsEndDataProvider extends FreeSpinsEndPopupDataProvider {
  override getPopupData() {
    const { length } = SpinResponseFeatureExtensions.getAllDynamicIcons(this.responseProvider.current);
    return Object.assign(new Slot292FreeSpinsEndData(), super.getPopupData(), { watermarkWinCount: length });
  }
}

export class Slot292FreeSpinsEndPopup extends ui(FreeSpinsEndPopupView, freeSpinsEndScene) {
  setWatermarkCount(count: number) {
    this.setNumber('watermarkCountTxt', count);
  }
}
export class Slot292FreeSpinsEndPopupController extends FreeSpinsEndPopupControllerBase<Slot292FreeSpinsEndPopup> {
  watermarkWinCount: number;

  constructor(freeSpinDto: FreeSpinsEndPopupData & { readonly watermarkWinCount?: number }) {
    super(freeSpinDto, Slot292FreeSpinsEndPopup);
    this.watermarkWinCount = freeSpinDto.watermarkWinCount ?? 0;
  }
  protected override customizePopup(popup: Slot292FreeSpinsEndPopup) {
    popup.setWatermarkCount(this.watermarkWinCount);
    super.customizePopup(popup);
  }
}

export class MaxWatermarkPopup extends ui(UntypedPopupLayout, maxWatermarksScene) {
  init(state: string) {
    this.setNumber('countTxt', maxWatermarks);
    this.showCustomState(state);
  }
}
export class MaxWatermarkPopupController {
  private readonly controls = inject(ISlotUiControlFactory);
  private readonly popups = inject(SlotPopupController);
  private readonly stageHolder = inject(IStageHolder);

  async showPopupAsync(state: string) {
    const { stageCancellationToken: token } = this.stageHolder.currentStage;
    using popup = await this.controls.createAndInitializeAsync(MaxWatermarkPopup, { token });
    popup.init(state);
    await this.popups.showAsyncV3(popup);
  }
}

export class MaxWatermarkPopupShower {
  private readonly maxWatermarkPopupController = inject(MaxWatermarkPopupController);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly condition = inject(IConditionProvider).getCondition(ConditionConstants.IS_FREE_SPINS);

  get isFreeSpins() {
    return this.condition.isSatisfied();
  }
  /** Nobody waits for the popup. */
  showMaxWatermarkLimitPopup() {
    if (this.isFreeSpins) return;
    this.eventAggregator.sendMessage(new SlotEventsPopupIsOpened());
    runAndForget(this.maxWatermarkPopupController.showPopupAsync('show'), this, 'Could not tell of the limit');
    this.eventAggregator.sendMessage(new SlotEventsPopupIsClosed());
  }
}
