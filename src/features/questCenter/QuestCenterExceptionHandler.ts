import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class QuestCenterExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.QuestCenter,
  feature: 'Quest Center',
  showsGivenTexts: true,
}) {}
