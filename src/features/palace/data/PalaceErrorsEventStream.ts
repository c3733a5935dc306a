import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

/** Reports what went wrong in the palace without the player having to know. */
export class PalaceErrorsEventStream extends errorsEventStream(GameErrorsEventType.Palace) {
  logToEventStreamWithAdditionalData(text: string, data: string) {
    this.logToEventStream(`${text} ${data}`);
  }
}
export { PalaceErrorsEventStream as IPalaceErrorsEventStream };
