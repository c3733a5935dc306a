import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class TtbExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.TimeTravelBonus,
  feature: 'Time Travel',
}) {}
