import { IStageHolder } from '#app/stages/IStageHolder';
import { ui } from '#app/ui/controls/ui';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { runAndForget } from '#core/tasks/tasks';
import * as kit from '../../kit';
import { freeSpinsEndScene, maxWatermarksScene, superStartScene } from './Slot292.scene';
import { maxWatermarks } from './Slot292Config';

export class Slot292AverageBetDataProvider implements kit.IAverageBetDataProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);

  getAverageBet() {
    const { current } = this.responseProvider;
    return kit.SpinResponseFeatureExtensions.getAverageBet(current) * current.linesCount;
  }
}

export class Slot292SuperFreeSpinsStartPopup extends ui(kit.AverageBetSuperFreeSpinsPopup, superStartScene) {}

export interface ISendMessageConditionProvider {
  isConditionSatisfied(): boolean;
}
export const ISendMessageConditionProvider = service<ISendMessageConditionProvider>('ISendMessageConditionProvider');

export class FreeSpinsEndCondition implements ISendMessageConditionProvider {
  private readonly condition = inject(kit.IConditionProvider).getCondition(kit.ConditionConstants.IS_FREE_SPINS_END);

  isConditionSatisfied() {
    return this.condition.isSatisfied();
  }
}

/** The popup at the end of free spins tells the win of the last one. */
export class Slot292WinMessageSender extends kit.WinMessageComponent {
  private readonly sendMessageConditionProvider = inject(ISendMessageConditionProvider);

  protected override isSilent() {
    return this.sendMessageConditionProvider.isConditionSatisfied();
  }
}

export class Slot292FreeSpinsEndData extends kit.FreeSpinsEndPopupData {
  watermarkWinCount = 0;
}
export class Slot292FreeSpinsEndDataProvider extends kit.FreeSpinsEndPopupDataProvider {
  override getPopupData() {
    const { length } = kit.SpinResponseFeatureExtensions.getAllDynamicIcons(this.responseProvider.current);
    return Object.assign(new Slot292FreeSpinsEndData(), super.getPopupData(), { watermarkWinCount: length });
  }
}

export class Slot292FreeSpinsEndPopup extends ui(kit.FreeSpinsEndPopupView, freeSpinsEndScene) {
  setWatermarkCount(count: number) {
    this.setNumber('watermarkCountTxt', count);
  }
}
export class Slot292FreeSpinsEndPopupController extends kit.FreeSpinsEndPopupControllerBase<Slot292FreeSpinsEndPopup> {
  watermarkWinCount: number;

  constructor(freeSpinDto: kit.FreeSpinsEndPopupData & { readonly watermarkWinCount?: number }) {
    super(freeSpinDto, Slot292FreeSpinsEndPopup);
    this.watermarkWinCount = freeSpinDto.watermarkWinCount ?? 0;
  }

  protected override customizePopup(popup: Slot292FreeSpinsEndPopup) {
    popup.setWatermarkCount(this.watermarkWinCount);
    super.customizePopup(popup);
  }
}

export class MaxWatermarkPopup extends ui(kit.UntypedPopupLayout, maxWatermarksScene) {
  init(state: string) {
    this.setNumber('countTxt', maxWatermarks);
    this.showCustomState(state);
  }
}
export class MaxWatermarkPopupController {
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly popups = inject(kit.SlotPopupController);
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
  private readonly condition = inject(kit.IConditionProvider).getCondition(kit.ConditionConstants.IS_FREE_SPINS);

  get isFreeSpins() {
    return this.condition.isSatisfied();
  }

  /** Nobody waits for the popup. */
  showMaxWatermarkLimitPopup() {
    if (this.isFreeSpins) return;
    this.eventAggregator.sendMessage(new kit.SlotEventsPopupIsOpened());
    runAndForget(this.maxWatermarkPopupController.showPopupAsync('show'), this, 'Could not tell of the limit');
    this.eventAggregator.sendMessage(new kit.SlotEventsPopupIsClosed());
  }
}
