export enum ReconnectReason {
  HEARTBEAT_LOST,
  TRANSPORT_STOPPED,
}
export enum ReconnectErrorReason {
  UNKNOWN,
}
export enum ErrorReason {
  SENDER_TERMINATED,
  PROTOCOL_ERROR_OCCURRED,
}

export interface IConnectionObserver {
  errorOccurred(reason: ErrorReason, text?: string, exception?: unknown): void;
  reconnect(reason: ReconnectReason): void;
  reconnectFailed(reason: ReconnectReason, errorReason: ReconnectErrorReason, text?: string, exception?: unknown): void;
}

export interface ICorewellInternalObserver {
  onConnectionCreated(): void;
  onSubscribedToConnection(connectionId: string): void;
  onUnsubscribedFromConnection(connectionId: string): void;
  onConnectionStarted(connectionId: string): void;
  onConnectionStopped(connectionId: string): void;
}

export class NullCorewellInternalObserver implements ICorewellInternalObserver {
  onConnectionCreated() {}
  onSubscribedToConnection() {}
  onUnsubscribedFromConnection() {}
  onConnectionStarted() {}
  onConnectionStopped() {}
}
