import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { DataFormatType, TransportSettings } from './transportSettings';

export interface TransportStartRequest extends TransportSettings {
  readonly address: string;
  readonly dataFormat: DataFormatType;
  /** Milliseconds for opening. */
  readonly timeout: number;
}

/** Carries messages in both directions, in order, until it stops. It is started once. */
export interface ITransport {
  readonly receiving: Signal<[message: string]>;
  /** Not raised by `stop`. Without an error, the server has closed in good order. */
  readonly stopped: Signal<[error?: Error]>;
  start(request: TransportStartRequest, token?: CancellationToken): Promise<void>;
  /** Only puts the message on its way: a link that breaks under it is told by `stopped`. */
  send(message: string): void;
  stop(graceful?: boolean): Promise<void>;
}
