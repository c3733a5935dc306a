import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CoinsCurrencyInfo } from '#framework/api/payments/currencyInfos';
import type { PaymentFlow } from '../../common/payments/pages/PaymentFlow';
import { NewStoreExceptionHandler } from '../NewStoreExceptionHandler';
import type { INewStoreOptionController } from '../options/NewStoreOptionControllerBase';
import type { NewStorePurchaser } from './NewStorePurchaser';

/** Contributes options to the store, owns their controllers and has them bought. */
export abstract class NewStorePaymentProviderBase<Option extends INewStoreOptionController> extends UiController {
  /** The options are out of date. */
  readonly update = new Signal();
  readonly purchaseComplete = new Signal();
  readonly paymentControllers: Option[] = [];
  protected readonly controllers = inject(IControllerFactory);
  private readonly errors = inject(IExceptionHandlerFactory).create(NewStoreExceptionHandler);

  constructor(private readonly purchaser: NewStorePurchaser) {
    super();
  }

  handleError(text: string, error: unknown) {
    return this.errors.handleException(error, text);
  }

  protected addOption(option: Option, flow: PaymentFlow<CoinsCurrencyInfo>) {
    this.addController(option);
    this.paymentControllers.push(option);
    const buyAsync = async () => (await this.purchaser.buyAsync(flow, option)) && this.purchaseComplete.emit();
    option.buyOption.add(buyAsync, this, 'Could not buy in NewStore');
  }

  protected override onDispose() {
    this.update.clear();
    this.purchaseComplete.clear();
  }
}
