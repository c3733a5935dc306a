import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { exceptionHandler } from '../ui/errors/FeatureExceptionHandlerBase';

export class FtueExceptionHandler extends exceptionHandler({ type: GameErrorsEventType.Ftue, feature: 'Feature' }) {}

export class FtuePathException extends Error {}
