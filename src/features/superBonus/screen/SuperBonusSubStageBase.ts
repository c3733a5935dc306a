import { SubStageBase } from '#app/stages/SubStageBase';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import type { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { QlmStatusType } from '#framework/enums/QlmStatusType';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';
import { GoddessWheelBonusResult } from '../../common/GoddessWheelBonusResult';
import { type SuperBonusSubStageParameters, tierBonusOf } from '../superBonusModels';
import { SuperBonusExceptionHandler } from '../SuperBonusService';
import { GoldenWheelWalkthroughPopup, type SuperBonusScreen } from './SuperBonusScreen';

const goldenWheelImpressionKey = 'SuperBonus.GoldenWheelImpressions';
const WALKTHROUGH_SHOWINGS = 3;

export abstract class SuperBonusSubStageBase<Screen extends SuperBonusScreen> extends SubStageBase<
  SuperBonusSubStageParameters,
  GoddessWheelBonusResult
> {
  declare screen: Screen;
  protected override stageResult = new GoddessWheelBonusResult();
  protected readonly controls = inject(IUiControlFactory);
  protected readonly overlays = inject(IOverlayController);
  protected readonly errors = inject(IExceptionHandlerFactory).create(SuperBonusExceptionHandler);
  protected isGoldenWheel = false;
  protected respinCount = 0;
  protected respinPageTask: Promise<unknown> | undefined;
  private readonly storage = inject(IVarnicaKeyValueStorage);

  getTierBonus(status: QlmStatusType | undefined) {
    return tierBonusOf(status);
  }

  async showGoldenWheelInformationAsync(token: CancellationToken) {
    const impressions = this.storage.get(Number, goldenWheelImpressionKey, 0);
    if (!this.isGoldenWheel || this.respinCount !== 1 || impressions >= WALKTHROUGH_SHOWINGS) return;
    await this.showGoldenWheelInformationPopupAsync(token);
    this.storage.put(goldenWheelImpressionKey, impressions + 1);
  }

  async showGoldenWheelInformationPopupAsync(token: CancellationToken) {
    if (this.isCompleted || token.isCancellationRequested) return;
    await this.showNoticeAsync(this.controls.createAndInitializeAsync(GoldenWheelWalkthroughPopup, { token }));
  }

  async updatePaymentInfoAsync() {
    using _ = this.showOverlay();
    await this.respinPageTask;
    this.respinPageTask = undefined;
  }

  handleError(text: string, error: unknown) {
    return this.errors.handleException(error, text);
  }

  protected showOverlay() {
    return this.overlays.showGlobalOverlay({ name: 'SuperBonus', delay: 500 });
  }

  protected async showNoticeAsync(making: Promise<PopupV3Layout & { readonly okClicked: Signal }>) {
    using popup = await making;
    popup.okClicked.add(popup.dismiss, popup);
    await this.viewContext?.showModalPopupV3Async(popup, this.cancellationToken);
  }
}
