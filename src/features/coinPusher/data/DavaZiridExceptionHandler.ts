import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class DavaZiridExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.DavaZirid,
  feature: 'Coin Pusher',
}) {}
