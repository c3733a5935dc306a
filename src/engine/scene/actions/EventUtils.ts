export class EventUtils {
  /** The handler takes itself off before it calls the action, so an action that raises the event again runs once. */
  static subscribeFireOnceEvent(
    subscribe: (handler: () => void) => unknown,
    unsubscribe: (handler: () => void) => unknown,
    action: () => void,
  ) {
    const handler = () => {
      unsubscribe(handler);
      action();
    };
    subscribe(handler);
  }
}
