import type { Alert } from './Alert';
import type { IAlertScript, MessagingEventType } from './alertScripts';

/** Shows each event to its scripts and raises the alerts that they produce. */
export class AlertEngine {
  constructor(
    private readonly scripts: readonly IAlertScript[],
    private readonly raise: (alert: Alert) => void,
  ) {}

  handleEvent(type: MessagingEventType, connectionId?: string, exception?: unknown) {
    for (const script of this.scripts) {
      const alert = script.produceAlertOnEvent({ type, connectionId, exception });
      if (alert) this.raise(alert);
    }
  }
}
export { AlertEngine as IAlertEngine };
