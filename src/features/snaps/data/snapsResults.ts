export enum SnapsCompletedStatus {
  Succeeded,
  Failed,
}

/** What the feature's popups and stages end with. Whoever gets a failure shows the feature's error popup. */
export class SnapsPopUpScreenResult {
  static readonly success = new SnapsPopUpScreenResult();

  constructor(
    readonly status = SnapsCompletedStatus.Succeeded,
    readonly exception?: unknown,
  ) {}

  static failed(exception: unknown) {
    return new SnapsPopUpScreenResult(SnapsCompletedStatus.Failed, exception);
  }
}
