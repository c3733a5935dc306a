import { Debug } from './Debug';

export interface ILogStreamHandler {
  approveLog(category: string): boolean;
  handleLog(category: string, message: string, flag: boolean): void;
  approveError(kind: string, category: string): boolean;
  handleError(kind: string, message: string, details: unknown, category: string): void;
  dispose(): void;
}
type HandlerClass<H extends ILogStreamHandler = ILogStreamHandler> = new () => H;

/** Brings classified reports ("outOfRetries", "videoInsecure") to the handlers that want their kind. */
export class LogStreamService {
  static readonly instance = new LogStreamService();
  private readonly handlers = new Map<HandlerClass, ILogStreamHandler>();

  register(type: HandlerClass) {
    if (!this.handlers.has(type)) this.handlers.set(type, new type());
  }

  unregister(type: HandlerClass) {
    this.handlers.get(type)?.dispose();
    this.handlers.delete(type);
  }

  getHandler<H extends ILogStreamHandler>(type: HandlerClass<H>): H | undefined {
    return this.handlers.get(type) as H | undefined;
  }

  log(message: string, category = 'default', flag = false) {
    this.offer((handler) => handler.approveLog(category) && handler.handleLog(category, message, flag));
  }

  error(kind: string, message: string, details?: unknown, category = 'uncaught') {
    this.offer(
      (handler) => handler.approveError(kind, category) && handler.handleError(kind, message, details, category),
    );
  }

  private offer(report: (handler: ILogStreamHandler) => void) {
    for (const [type, handler] of this.handlers) {
      try {
        report(handler);
      } catch (error) {
        Debug.warning(`${type.name} could not take a report: ${String(error)}`);
      }
    }
  }
}
