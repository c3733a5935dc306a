import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class PetExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Pet,
  feature: 'Pet',
  showsGivenTexts: true,
}) {}
