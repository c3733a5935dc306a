import { Exception } from '#core/errors';
import { isCanceled } from '#core/tasks/CancellationToken';

const ASYNC_FRAME = /at System\.Runtime\.CompilerServices\.[^\n\r]+[\n\r\s]*/g;
const RETHROW_SEPARATOR = /--- End of stack trace from previous location where exception was thrown ---[\n\r]*/g;

export class ExceptionHelper {
  /** Returns nothing when the task fails with the expected kind of exception. A cancellation stays one. */
  static async returnNullOnException<T>(
    expected: abstract new (...values: never) => Error,
    task: Promise<T>,
  ): Promise<T | undefined> {
    try {
      return await task;
    } catch (error) {
      if (error instanceof expected) return undefined;
      if (isCanceled(error)) throw error;
      throw new Exception('ExceptionHelper returnNullOnException', { cause: error });
    }
  }

  static getExceptionDescription(exception: unknown): string {
    return ExceptionHelper.cutStackTrace(textOf(exception));
  }

  static getCleanStackTrace(_exception: unknown): string {
    return '';
  }

  /** Takes out the lines that only tell of the asynchronous machinery. */
  static cutStackTrace(text: string): string {
    return text.replace(ASYNC_FRAME, '').replace(RETHROW_SEPARATOR, '');
  }
}

function textOf(exception: unknown): string {
  if (exception === undefined || exception === null) return '';
  if (!(exception instanceof Error)) return String(exception as string);
  // Some browsers begin the stack with the message, others do not.
  const { stack = '', message } = exception;
  return message && stack.includes(message) ? stack : `${exception.toString()}\n${stack}`.trimEnd();
}
