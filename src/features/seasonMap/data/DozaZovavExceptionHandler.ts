import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class DozaZovavExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.DozaZovav,
  feature: 'Season Map',
}) {}

export class DozaZovavServiceException extends Error {}
