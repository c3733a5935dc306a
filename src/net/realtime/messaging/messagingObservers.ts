import {
  type ErrorReason,
  type ICorewellInternalObserver,
  NullCorewellInternalObserver,
} from '../client/clientObservers';
import type { MessageEnvelope } from './MessageEnvelope';

export enum MessagingClientState {
  Created,
  Connecting,
  Connected,
  Reconnecting,
  Paused,
  Stopped,
  Disposed,
}

/** All that the messaging client reports. An observer extends this and overrides what it cares for. */
export class NullMessagingClientObserver {
  messageEnvelopeValidationOnReceiveFailed(_faults: readonly string[]) {}
  /** The payload is `null`, which no record can be read from. */
  invalidMessageEnvelopeDataReceived(_envelope: MessageEnvelope) {}
  deserializationOnReceiveFailed(_envelope: MessageEnvelope, _exception: unknown) {}
  subscriptionHandlerFailed(_envelope: MessageEnvelope, _exception: unknown) {}
  unsubscribedSubscriptionsOnDispose(_payloadTypes: readonly string[]) {}
  connectFailed(_exception: unknown) {}
  connected() {}
  connectionInterrupted() {}
  reconnecting() {}
  reconnected() {}
  reconnectFailed(_exception: unknown) {}
  errorOccurred(_reason: ErrorReason, _text?: string, _exception?: unknown) {}
  gracefullyDisconnected() {}
  heartbeatLost() {}
  heartbeatRestored() {}
  disconnected() {}
  paused() {}
  resumeFailed(_exception: unknown) {}
  delivered(_receiptId: string | undefined) {}
  stateChanged(_oldState: MessagingClientState, _newState: MessagingClientState) {}
  confirmationHandlerFailed(_exception: unknown) {}
}
export type IMessagingClientObserver = NullMessagingClientObserver;

export interface IConfirmationObserver {
  messageConfirmed(id: string | undefined): void;
}

export interface IMessagingInternalObserver extends ICorewellInternalObserver {
  onRestartFailed(exception: unknown): void;
}

export class NullMessagingInternalObserver extends NullCorewellInternalObserver implements IMessagingInternalObserver {
  onRestartFailed() {}
}
