import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class TournamentsErrorsEventStream extends errorsEventStream(GameErrorsEventType.Tournaments) {}

export class TournamentsExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Tournaments,
  feature: 'Tournament',
}) {}
