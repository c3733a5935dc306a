import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class ZuviZezoravavErrorsEventStream extends errorsEventStream(GameErrorsEventType.ZuviZezoravav) {}
export { ZuviZezoravavErrorsEventStream as IZuviZezoravavErrorsEventStream };

export class ZuviZezoravavExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.ZuviZezoravav,
  feature: 'Mission Map',
}) {}
