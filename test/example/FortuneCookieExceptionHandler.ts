import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class FortuneCookieExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.CollectiblesLuckyItem, // A real feature has a member of its own.
  feature: 'Fortune Cookie',
}) {}
