import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TransportFactory } from '../transport/TransportFactory';
import type { TransportType } from '../transport/transportSettings';
import type { CorewellClientSettings } from './CorewellClientSettings';

const preferredAttempts = 3;

/** Picks the transport of each attempt: the fallback after three failures in a row, or where the host has no other. */
export class ConnectionStrategy {
  private readonly transports = inject(TransportFactory);
  private failures = 0;

  constructor(private readonly settings: CorewellClientSettings) {}

  async connectAsync<T>(startAsync: (type: TransportType) => Promise<T>, token: CancellationToken): Promise<T> {
    const { preferredTransportType: preferred, fallbackTransportType: fallback } = this.settings;
    const mayPrefer = this.failures < preferredAttempts && this.transports.isSupported(preferred);
    try {
      const connection = await startAsync(mayPrefer ? preferred : fallback);
      this.failures = 0;
      return connection;
    } catch (error) {
      // A fallback that fails as well is no better, so the preferred transport gets its turn again.
      if (!token.isCancellationRequested) this.failures = mayPrefer ? this.failures + 1 : 0;
      throw error;
    }
  }
}
