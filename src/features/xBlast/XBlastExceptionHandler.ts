import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class XBlastExceptionHandler extends exceptionHandler({ type: GameErrorsEventType.XBlast, feature: 'XBlast' }) {}
