import { EventAggregatorBase } from '#core/bus/EventAggregatorBase';
import { HistoricalEventSource } from '#core/signals/HistoricalEventSource';

export class RemoteAssetsEvents extends EventAggregatorBase {
  /** Raised when the download manager has taken in the list of packages. */
  readonly remoteAssetsPackageInitialized = new HistoricalEventSource();

  dispose() {
    this.remoteAssetsPackageInitialized.dispose();
  }
}
