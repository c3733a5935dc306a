import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class Challenges2ExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Challenges2SubStage,
  feature: 'Daily Quest',
  title: 'Error',
  text: 'Daily Quest is currently unavailable. Try again later',
  showsGivenTexts: true,
}) {}

export class PrimePassErrorHandler extends exceptionHandler({
  type: GameErrorsEventType.GamePass,
  feature: 'DailyQuest PrimePass',
  title: 'SOMETHING WENT WRONG',
  text: 'Prime Pass is currently unavailable.',
}) {}

export class Challenges2IndicatorErrorHandler extends exceptionHandler({
  type: GameErrorsEventType.Challenges2Indicator,
  feature: 'Daily Quest',
  title: 'Error',
  text: 'Daily Quest is currently unavailable. Try again later',
}) {}

export class Challenges2WalkthroughErrorHandler extends exceptionHandler({
  type: GameErrorsEventType.Challenges2WalkthroughSubStage,
  feature: 'Daily Quest',
}) {}

export class QuestIndicatorExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.QuestIndicator,
  feature: 'Daily Quest',
}) {}
