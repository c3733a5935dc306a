import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { PachinkoReplayCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType, FeatureTypeTools } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { PaymentError } from '#framework/enums/PaymentError';
import { PaymentType } from '#framework/enums/PaymentType';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import { Reporter } from '#framework/services/eventstream/reporters/reporter';
import { Event } from '#net/eventstream/Event';
import { ICustomPurchaseSuccessfulPopupController } from '../../common/payments/ICustomPurchaseSuccessfulPopupController';
import { PaymentFlow } from '../../common/payments/pages/PaymentFlow';
import { PurchaseSuccessfulParams } from '../../common/payments/pages/PurchaseGoods';
import type { PachinkoDropBallResult } from './PachinkoDataProvider';

export class PachinkoGate extends featureGate({ all: [FeatureType.PachinkoMiniGame] }) {}

export class PachinkoSubStageErrorHandler extends exceptionHandler({
  type: GameErrorsEventType.PachinkoSubStage,
  feature: FeatureTypeTools.toString(FeatureType.PachinkoMiniGame),
  title: 'Treasure Pearl',
  text: 'The pearls are not available right now. Please try again later.',
}) {}

export class PachinkoEventStream extends Reporter {
  treasurePearlInfo(text: string) {
    this.eventStream.write(new Event('treasure_pearl_info', [['text', text]]));
  }

  pachinkoWinDialogImpression({ tubeId, totalCoins, jackpotCoins }: PachinkoDropBallResult, isShown: boolean) {
    this.eventStream.write(
      new Event('pachinko_win_dialog_impression', [
        ['tube_id', tubeId],
        ['total_coins', totalCoins],
        ['jackpot_coins', jackpotCoins],
        ['is_shown', isShown],
      ]),
    );
  }
}
export { PachinkoEventStream as IPachinkoEventStream };

/** Hears why a purchase has failed. */
export interface IPachinkoPaymentCallback {
  onErrorOccurredAsync(error?: PaymentError): Promise<void>;
  /** The store has the money, and the server could not check its proof yet. */
  onVerificationFailedAsync(): Promise<void>;
}

/** Sells one more drop. */
export class PachinkoPaymentProvider {
  private readonly paymentFlow = new PaymentFlow(PachinkoReplayCurrencyInfo);
  private readonly successPopup = inject(ICustomPurchaseSuccessfulPopupController);
  private readonly stages = inject(IStageHolder);

  /** Resolves to nothing when there is nothing to buy. */
  async readOptionAsync(token?: CancellationToken): Promise<PachinkoReplayCurrencyInfo | undefined> {
    await this.paymentFlow.getPaymentPageAsync({ sells: PaymentType.PachinkoReplay }, token);
    return this.paymentFlow.currencyInfo;
  }

  /** Tells whether the drop is bought. A player who turns back is no failure. */
  async buy(callback: IPachinkoPaymentCallback, source: TransactionSource): Promise<boolean> {
    const option = this.paymentFlow.currencyInfo;
    const view = getCurrentViewContext(this.stages);
    if (!option || !view) return false;
    const { stageCancellationToken: token } = this.stages.currentStage;
    const order = { view, option, source, tellsSuccess: true, tellsFailure: false };
    const outcome = await this.paymentFlow.buyAsync(order, token);
    if (outcome.isSuccessful) {
      await guardAsync(this, 'Could not show the purchase', () =>
        this.successPopup.showPurchaseSuccessfulPopup(view, PurchaseSuccessfulParams.of(outcome), token),
      );
    } else if (!outcome.isCanceled) {
      if (outcome.error === PaymentError.VerificationFailed) await callback.onVerificationFailedAsync();
      else await callback.onErrorOccurredAsync(outcome.error);
    }
    return outcome.isSuccessful;
  }
}
export { PachinkoPaymentProvider as IPachinkoPaymentProvider };
