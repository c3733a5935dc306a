import { inject } from '#core/di/inject';
import type { ITransport } from './ITransport';
import { LongPollingTransport } from './LongPollingTransport';
import { TransportType } from './transportSettings';
import { WebSocketHost } from './WebSocketHost';
import { WebSocketTransport } from './WebSocketTransport';

export class TransportFactory {
  private readonly host = inject(WebSocketHost);
  private readonly createWebSocket = inject.factory(WebSocketTransport);
  private readonly createLongPolling = inject.factory(LongPollingTransport);

  isSupported(type: TransportType): boolean {
    return type !== TransportType.WEB_SOCKET || this.host.open !== undefined;
  }

  createTransport(type: TransportType): ITransport {
    return type === TransportType.WEB_SOCKET ? this.createWebSocket() : this.createLongPolling();
  }
}
