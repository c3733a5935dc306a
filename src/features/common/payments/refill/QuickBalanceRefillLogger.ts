import { inject } from '#core/di/inject';
import { AppException, messageOf } from '#core/errors';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { IEventStream } from '#net/eventstream/IEventStream';

export class QuickBalanceRefillLogger {
  private readonly errorsEventStream = inject(IFeaturesErrorsEventStream);
  private readonly eventStream = inject(IEventStream);

  logClickImpression(funnelId: string, action: number) {
    this.eventStream.write(EventStreamEventFactory.quickRefillUserAction(funnelId, action, true));
  }

  logException(error: unknown) {
    if (!(error instanceof AppException)) {
      this.errorsEventStream.logFeatureError(GameErrorsEventType.QuickBalanceRefill, messageOf(error), error);
    }
  }

  logString(text: string) {
    this.errorsEventStream.logFeatureError(GameErrorsEventType.QuickBalanceRefill, text);
  }
}
