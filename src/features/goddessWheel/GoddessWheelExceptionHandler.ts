import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class GoddessWheelExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Boost,
  feature: 'Goddess Wheel',
}) {}
