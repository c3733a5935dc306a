import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { AppException, messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class Vault2ErrorsEventStream extends errorsEventStream(GameErrorsEventType.Vault2) {
  override logToEventStream(textOrError: unknown) {
    if (!(textOrError instanceof AppException)) super.logToEventStream(textOrError);
  }
}

export class Vault2ExceptionHandler {
  private readonly log = new Logger('Vault2ExceptionHandler');
  private readonly errorsEventStream = new Vault2ErrorsEventStream();

  handle(error: unknown) {
    this.errorsEventStream.logToEventStream(error);
    this.log.error(`Error during Vault2 running\n${messageOf(error)}`, error);
  }
}
