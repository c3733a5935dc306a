import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { AppException } from '#core/errors';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class ReferralsErrorLogger extends errorsEventStream(GameErrorsEventType.Referrals) {
  /** Reports a text or a failure. An `AppException` is expected and therefore not reported. */
  logError(textOrError: unknown) {
    if (!(textOrError instanceof AppException)) this.logToEventStream(textOrError);
  }
}
