import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { isCanceled } from '#core/tasks/CancellationToken';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class SkinSpinErrorsEventStream extends errorsEventStream(GameErrorsEventType.SkinSpin) {}
export { SkinSpinErrorsEventStream as ISkinSpinErrorsEventStream };

const title = 'Error during skin spin running';

/** Logs and reports through the stream of the skins. */
export class SkinSpinExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.SkinSpin,
  feature: 'Skins',
}) {
  private readonly stream = inject(SkinSpinErrorsEventStream);

  handleError(exception: unknown) {
    this.handleException(exception, messageOf(exception));
  }

  handleErrorWithDescription(text: string) {
    this.stream.logToEventStreamWithDescription(`${title}\n${text}`);
  }

  override handleException(error: unknown, text = messageOf(error)) {
    if (!isCanceled(error)) this.stream.logToEventStream(`${title}\n${text}`, error);
  }
}
