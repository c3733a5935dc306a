import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class AwmExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.AlwaysWinMachine,
  feature: 'Always Win Machine',
}) {}
