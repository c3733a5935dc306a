import { Signal } from '#core/signals/Signal';
import type { INetworkStatusSink } from '../../api/pipeline/INetworkStatusSink';

export enum NetworkConnection {
  NONE,
  METERED,
  NON_METERED,
}

export interface NetworkStatus {
  readonly connection: NetworkConnection;
}

/** What a browser tells of the network; the phones' script engine tells nothing. */
interface NetworkReports {
  readonly navigator?: { readonly connection?: { readonly type?: string; readonly saveData?: boolean } };
  addEventListener?(name: string, listener: () => void): void;
  removeEventListener?(name: string, listener: () => void): void;
}

/** Whether the servers can be reached, by the latest of two witnesses: the browser, and the outcome of each request. */
export class NetworkStatusMonitor implements INetworkStatusSink {
  readonly statusChanged = new Signal<[status: NetworkStatus]>();
  private readonly host = globalThis as NetworkReports;
  private readonly onOnline = () => this.setConnected(true);
  private readonly onOffline = () => this.setConnected(false);
  private isReachable = true;

  constructor() {
    this.host.addEventListener?.('online', this.onOnline);
    this.host.addEventListener?.('offline', this.onOffline);
  }

  get isConnected(): boolean {
    return this.isReachable;
  }

  get status(): NetworkStatus {
    if (!this.isReachable) return { connection: NetworkConnection.NONE };
    const { type, saveData } = this.host.navigator?.connection ?? {};
    return { connection: type === 'cellular' || saveData ? NetworkConnection.METERED : NetworkConnection.NON_METERED };
  }

  setConnected(isConnected: boolean) {
    if (isConnected === this.isReachable) return;
    this.isReachable = isConnected;
    this.statusChanged.emit(this.status);
  }

  dispose() {
    this.host.removeEventListener?.('online', this.onOnline);
    this.host.removeEventListener?.('offline', this.onOffline);
  }
}
export { NetworkStatusMonitor as INetworkStatusMonitor };
