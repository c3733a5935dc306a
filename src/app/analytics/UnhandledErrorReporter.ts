import { inject } from '#core/di/inject';
import { toException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { redact } from '#core/logging/redact';
import { stackTraceOf } from '#core/logging/stackTrace';
import { isCanceled } from '#core/tasks/CancellationToken';
import { CrashReportSender } from './CrashReportSender';
import { ExceptionInfo } from './ExceptionInfo';
import { HockeyAppConfig } from './HockeyAppConfig';

const MAX_REPORTS_IN_INTERVAL = 5;
const MAX_MESSAGE_LENGTH = 2000;

/** Logs and reports the failures that nobody has caught. */
export class UnhandledErrorReporter {
  private readonly log = new Logger('UnhandledErrorReporter');
  private readonly sender = inject(CrashReportSender);
  private readonly config = inject(HockeyAppConfig);
  private readonly host = globalThis as Partial<Pick<Window, 'addEventListener' | 'removeEventListener'>>;
  private readonly onError = ({ error, message }: ErrorEvent) => this.report('error', error ?? message);
  private readonly onRejection = ({ reason }: PromiseRejectionEvent) => this.report('unhandledrejection', reason);
  /** The stack texts of the latest reports, with their times. */
  private readonly recent = new Map<string, number>();

  constructor() {
    this.host.addEventListener?.('error', this.onError);
    this.host.addEventListener?.('unhandledrejection', this.onRejection);
  }

  report(source: string, failure: unknown) {
    if (isCanceled(failure)) return;
    const error = toException(failure);
    // Before the text is cut and split, either of which could part a secret from its name.
    const message = redact(error.message).slice(0, MAX_MESSAGE_LENGTH);
    const stackText = [`${error.name}: ${message}`, ...stackTraceOf(error)].join('\n');
    if (!this.admit(stackText)) return;
    this.log.error('Unhandled exception', error);
    this.sender
      .send(source, new ExceptionInfo(message, stackText))
      .catch((reason: unknown) => this.log.warn('The crash report was not sent', reason));
  }

  dispose() {
    this.host.removeEventListener?.('error', this.onError);
    this.host.removeEventListener?.('unhandledrejection', this.onRejection);
  }

  /** A failure in the frame comes sixty times a second, and must not flood the service. */
  private admit(stackText: string): boolean {
    const now = Date.now();
    for (const [text, time] of this.recent) if (now - time >= this.config.logs_interval) this.recent.delete(text);
    if (this.recent.has(stackText) || this.recent.size >= MAX_REPORTS_IN_INTERVAL) return false;
    this.recent.set(stackText, now);
    return true;
  }
}
