import { Signal } from '#core/signals/Signal';

export enum ProgressState {
  /** Known, but neither there nor queued. */
  Pending,
  /** Queued or downloading. */
  Progress,
  /** Waits for a mode that allows it. */
  Delayed,
  Done,
}

export class RemoteResourceProgressReporter<TBundleId> {
  readonly progressUpdated = new Signal<[id: TBundleId, progress: number]>();
  readonly progressStateUpdated = new Signal<[id: TBundleId, state: ProgressState]>();

  setState(ids: TBundleId | TBundleId[], state: ProgressState) {
    for (const id of Array.isArray(ids) ? ids : [ids]) this.progressStateUpdated.emit(id, state);
  }

  setProgress(id: TBundleId, progress: number) {
    this.progressUpdated.emit(id, progress);
  }
}
export { RemoteResourceProgressReporter as IRemoteResourceProgressReporter };
