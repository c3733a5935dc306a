import { service } from '#core/di/service';

/** Is told after each request whether the servers could be reached. */
export interface INetworkStatusSink {
  setConnected(isConnected: boolean): void;
}
export const INetworkStatusSink = service<INetworkStatusSink>('INetworkStatusSink');
