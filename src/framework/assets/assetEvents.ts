import { DynamicAssetsContentLoaderType } from '../enums/DynamicAssetsContentLoaderType';
import { DynamicComponentLoadingStatus } from '../enums/DynamicComponentLoadingStatus';
import type { RemoteAssetsType } from '../enums/RemoteAssetsType';

/** The packages of one type are on the device. */
export class PackageGroupReady {
  constructor(readonly assetsType: RemoteAssetsType) {}
}

export class PackageGroupFailed {
  constructor(readonly assetsType: RemoteAssetsType) {}
}

/** No package downloads by itself any more. One that has failed for good does not hold up what waits for this. */
export class GameAssetsDownloadedEvent {
  constructor(readonly isComplete = true) {}
}

/** Only the status `Completed` is a success. */
export class DynamicAssetsLoadingFinishedEvent {
  constructor(
    readonly assetsType = DynamicAssetsContentLoaderType.None,
    readonly status = DynamicComponentLoadingStatus.NotStarted,
  ) {}
}
