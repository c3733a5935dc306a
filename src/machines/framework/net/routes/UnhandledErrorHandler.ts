import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { errorCodeOf, isSessionError } from '#framework/api/pipeline/apiErrors';

/** A request of the open machine has failed for good, so the machine cannot go on. */
export class UnhandledSlotErrorEvent {}

export interface IErrorHandler {
  /** Returns what is to run afterwards, if anything. */
  handleAndGetFinally(exception: unknown): (() => void) | undefined;
}

export class UnhandledErrorHandler implements IErrorHandler {
  private readonly bus = inject(IEventAggregator);
  private readonly log = new Logger('Main');

  constructor(private readonly exceptionType: abstract new (...values: never[]) => unknown = Error) {}

  isSupportException(exception: unknown): boolean {
    return exception instanceof this.exceptionType;
  }

  handleAndGetFinally(exception: unknown): undefined {
    // The request facade has led to a new sign-in already.
    if (isSessionError(errorCodeOf(exception))) return;
    const told = exception instanceof Error ? { name: exception.name, message: exception.message } : exception;
    this.log.error(`Captured unhandled error by callback: exception: ${JSON.stringify(told)}`);
    this.bus.sendMessage(new UnhandledSlotErrorEvent());
  }
}
