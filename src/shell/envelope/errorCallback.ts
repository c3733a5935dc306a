import { callGuarded, type EventDispatcher, type Handler } from './EventDispatcher';
import { ErrorEventStub, RejectionEventStub } from './events';
import { log } from './log';
import type { ShellCallbacks } from './shell';

const handlers = globalThis as { onerror?: ((...values: any[]) => void) | null; onunhandledrejection?: Handler | null };

/** Hands uncaught failures to the global handlers and listeners, as a browser does. */
export function errorCallback(window: EventDispatcher): ShellCallbacks['__onError'] {
  let isReporting = false;
  return (error, url, line, column, rejected) => {
    const { message: ownMessage, stack } = Object(error) as Partial<Error>;
    const message: unknown = ownMessage || (error ?? '[empty error message]');
    log(rejected ? 'Promise rejected with no handler:' : 'Uncaught error:', stack ?? message);
    if (isReporting) return; // a listener of failures has failed itself
    isReporting = true;
    if (rejected) {
      const event = new RejectionEventStub(rejected, error);
      callGuarded(handlers.onunhandledrejection, event);
      window.dispatchEvent(event);
    } else {
      const event = new ErrorEventStub(message, url || '<anonymous>', line ?? 0, column ?? 0, error);
      callGuarded(() => handlers.onerror?.(message, event.filename, event.lineno, event.colno, error), undefined);
      window.dispatchEvent(event);
    }
    isReporting = false;
  };
}
