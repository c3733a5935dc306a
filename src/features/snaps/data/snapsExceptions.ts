import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class SnapsException extends Error {}
/** The service and the trail throw it. */
export class SnapsServiceException extends SnapsException {}
/** The release is configured wrongly. */
export class SnapsConfigurationException extends SnapsException {}
export class SnapsDynamicAssetsException extends SnapsException {}

export class SnapsExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Raraz,
  feature: 'Photo Album',
  showsGivenTexts: true,
}) {}
