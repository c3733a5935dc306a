import { service } from '#core/di/service';

export enum TransportWarningType {
  REQUEST_TIMEOUT,
}

export interface ITransportObserver {
  warning(type: TransportWarningType, text: string): void;
}
// Unprovided: only diagnostics would watch the transport.
export const ITransportObserver = service<ITransportObserver>('ITransportObserver');
