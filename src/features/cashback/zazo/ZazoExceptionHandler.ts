import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class ZazoExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.CashbackZazo,
  feature: 'Zazo',
}) {}
