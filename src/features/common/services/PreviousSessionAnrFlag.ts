import { HistoricalEventSource } from '#core/signals/HistoricalEventSource';

/** Tells whether the application stopped responding in its previous session. */
export class PreviousSessionAnrFlag {
  static readonly SHARED_INSTANCE = new PreviousSessionAnrFlag();
  /** Those who start late hear the value by `subscribeWithReplay`. */
  readonly anrOccurredInPreviousSession = new HistoricalEventSource<[hasOccurred: boolean]>();
}
