import { SECOND } from '#core/dates';

export class RemoteResourceDownloadQueueSettings {
  timeoutAfterError = 15 * SECOND;
  /** Off: a bundle that failed stays in the queue. */
  failDownloadOnError = true;
  /** Off: a bundle that may not download in the mode is delayed. */
  cancelDownloadsInLimitedMode = true;
  cancelDownloadsInRestrictedMode = true;
  /** On: a running download that may not go on is treated as one in the queue. */
  cancelActiveDownloadInLimitedMode = false;
  /** On: it is cancelled, and never delayed. */
  cancelActiveDownloadInLimitedModeCompat = false;
}

export class RemoteResourceDownloaderSettings {
  numberOfConsequentDownloadRetries = 3;
  /** Off: a file of another size than announced is kept. */
  throwOnResourceVerifyError = true;
}

export class RemoteResourceManagerSettings {
  autoDownloadNextLockedOnLevelUp = false;
}
