import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { AppException, messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class VipCenterFailedEvent {}

export class VipCenterErrorsEventStream extends errorsEventStream(GameErrorsEventType.VipCenter) {
  writeFeatureError(exception: unknown) {
    if (!(exception instanceof AppException)) this.logToEventStream(exception);
  }
}

export class VipCenterExceptionHandler {
  private readonly log = new Logger('VipCenterExceptionHandler');
  private readonly errorsEventStream = inject(VipCenterErrorsEventStream);
  private readonly eventAggregator = inject(IEventAggregator);

  handleExceptionInFeature(exception: unknown) {
    this.handleExceptionOutsideFeature(exception);
    this.eventAggregator.sendMessage(new VipCenterFailedEvent());
  }

  handleExceptionOutsideFeature(exception: unknown) {
    this.errorsEventStream.writeFeatureError(exception);
    this.log.error(`Error during Vip Center running\n${messageOf(exception)}`, exception);
  }
}
