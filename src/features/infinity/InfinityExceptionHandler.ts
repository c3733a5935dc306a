import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class InfinityExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.InfinityChallenge,
  feature: 'Infinity Challenge',
}) {}
