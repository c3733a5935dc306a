import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { inject } from '#core/di/inject';
import { AppException, messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class VipCenterErrorsEventStream extends errorsEventStream(GameErrorsEventType.VipCenter) {
  writeFeatureError(exception: unknown) {
    if (!(exception instanceof AppException)) this.logToEventStream(exception);
  }
}

export class VipCenterExceptionHandler {
  private readonly log = new Logger('VipCenterExceptionHandler');
  private readonly errorsEventStream = inject(VipCenterErrorsEventStream);

  handleExceptionOutsideFeature(exception: unknown) {
    this.errorsEventStream.writeFeatureError(exception);
    this.log.error(`Error during Vip Center running\n${messageOf(exception)}`, exception);
  }
}
