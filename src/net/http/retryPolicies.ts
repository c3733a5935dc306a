import { ArgumentException } from '#core/errors';
import { HttpResponseContentReadError } from './httpErrors';
import type { HttpResponse } from './HttpResponse';

/** Waits twice as long before each further attempt. Attempts count from 0. */
export abstract class ProgressiveDelayRetryPolicy {
  static readonly DefaultAttemptLimit = 3;
  static readonly DefaultBaseDelayMs = 100;

  constructor(
    readonly attemptLimit: number = ProgressiveDelayRetryPolicy.DefaultAttemptLimit,
    readonly baseDelayMs: number = ProgressiveDelayRetryPolicy.DefaultBaseDelayMs,
  ) {
    for (const [name, value] of Object.entries({ attemptLimit, baseDelayMs })) {
      if (!Number.isFinite(value) || value <= 0) throw new ArgumentException(`${name} must be a number above 0`);
    }
  }

  abstract retryOnResponse(response: HttpResponse, attempt: number): boolean;
  abstract retryOnError(error: unknown, attempt: number): boolean;

  delayDelta(attempt: number) {
    return this.baseDelayMs * 2 ** attempt;
  }

  isAttemptLimitReached(attempt: number) {
    return attempt >= this.attemptLimit;
  }
}

export class ServerErrorRetryPolicy extends ProgressiveDelayRetryPolicy {
  retryOnResponse({ status }: HttpResponse, attempt: number) {
    return !this.isAttemptLimitReached(attempt) && status > 499 && status < 600;
  }

  retryOnError() {
    return false;
  }
}

export class NoResponseRetryPolicy extends ProgressiveDelayRetryPolicy {
  retryOnResponse() {
    return false;
  }

  retryOnError(error: unknown, attempt: number) {
    return !this.isAttemptLimitReached(attempt) && error instanceof HttpResponseContentReadError;
  }
}
