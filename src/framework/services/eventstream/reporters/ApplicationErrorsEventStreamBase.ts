import { inject } from '#core/di/inject';
import { redact } from '#core/logging/redact';
import { IEventStream } from '#net/eventstream/IEventStream';
import { ExceptionHelper } from '../../../util/ExceptionHelper';
import { EventStreamEventFactory } from '../EventStreamEventFactory';

/** The names travel in the reports, so none is renamed. */
export enum ApplicationErrorsEventType {
  CollectGiftFailed,
  GiftSendFailed,
  DailyBonusCollectFailed,
  DailyBonusFriendsCalcFailed,
  DynamicAssetsContentError,
  JackpotUpdateInvalidOperation,
  SlotBoardsGamesConfigError,
  UpgradeButtonInitializingError,
  OpenRatePageError,
  LocalNotificationScheduleFailed,
}

export abstract class ApplicationErrorsEventStreamBase {
  protected readonly eventStream = inject(IEventStream);

  /** A member of `ApplicationErrorsEventType` is reported by its name. */
  applicationErrorsTracking(type: ApplicationErrorsEventType | string, message?: string, exception?: unknown) {
    const name = typeof type === 'string' ? type : ApplicationErrorsEventType[type];
    const description = ExceptionHelper.getExceptionDescription(exception);
    // A failed request names its address, which may hold the session.
    const [safeMessage, safeDescription] = [message, description].map((text) => (text ? redact(text) : undefined));
    this.eventStream.write(EventStreamEventFactory.applicationErrorsTracking(name, safeMessage, safeDescription));
  }
}

/** Serves those who report under a type of their own. */
export class ApplicationErrorsEventStream extends ApplicationErrorsEventStreamBase {}
export { ApplicationErrorsEventStream as IApplicationErrorsEventStream };
