import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class MemoryBoardGameExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.MemoryBoardGame,
  feature: 'Match three',
}) {}
