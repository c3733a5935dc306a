import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class NewStoreExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.PaymentPage,
  feature: 'Store',
}) {}
