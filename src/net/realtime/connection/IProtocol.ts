import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ITransport } from '../transport/ITransport';
import type { ConnectionStartParameters } from './ConnectionStartParameters';

/** Turns a transport's messages into the application's and back, and keeps the heart-beats. */
export interface IProtocol<M> {
  readonly received: Signal<[message: M]>;
  readonly delivered: Signal<[receiptId: string]>;
  readonly errorOccurred: Signal<[text: string]>;
  readonly heartbeatLost: Signal;
  readonly heartbeatRestored: Signal;
  /** `connected` is called before the first message is raised, which may be before the task ends. */
  start(connectionId: string, token?: CancellationToken, connected?: () => void): Promise<void>;
  stop(graceful?: boolean): Promise<void>;
  send(message: M, token?: CancellationToken): Promise<void>;
  receive(transportMessage: string): Promise<void> | undefined;
}

export interface IProtocolFactory<M> {
  create(transport: ITransport, parameters: ConnectionStartParameters): IProtocol<M>;
}
