import type { IMessagingInternalObserver } from '../messagingObservers';
import type { IAlertEngine } from './AlertEngine';
import { MessagingEventType } from './alertScripts';

export class AlertingInternalObserver implements IMessagingInternalObserver {
  constructor(private readonly engine: IAlertEngine) {}

  onRestartFailed(exception: unknown) {
    this.engine.handleEvent(MessagingEventType.RestartFailed, undefined, exception);
  }

  onConnectionCreated() {
    this.engine.handleEvent(MessagingEventType.ConnectionCreated);
  }

  onSubscribedToConnection(connectionId: string) {
    this.engine.handleEvent(MessagingEventType.ConnectionSubscribed, connectionId);
  }

  onUnsubscribedFromConnection(connectionId: string) {
    this.engine.handleEvent(MessagingEventType.ConnectionUnsubscribed, connectionId);
  }

  onConnectionStarted(connectionId: string) {
    this.engine.handleEvent(MessagingEventType.ConnectionStarted, connectionId);
  }

  onConnectionStopped(connectionId: string) {
    this.engine.handleEvent(MessagingEventType.ConnectionStopped, connectionId);
  }
}
