import { service } from '#core/di/service';

export enum GameLoadingEventStreamBundleStatus {
  Success,
  Failed,
  Canceled,
}

/** Where the player arrives when the client has started. */
export enum StartSource {
  Lobby,
  Slot,
  Feature,
  SecretStore,
}

/** Reports the steps from the start of the client to its first screen. No report fails or waits. */
export interface IGameLoadingEventStream {
  applicationStarted(): void;
  loginComplete(userServiceVersion: string, isRelogin: boolean, isSoundOn: boolean): void;
  assetDownloadStarted(assetType: string): void;
  /** The size is in bytes. */
  assetDownloadFinished(assetType: string, status: GameLoadingEventStreamBundleStatus, size?: number): void;
  /** Completes the loading; only the first call counts. */
  clientReady(source: StartSource): void;
  loadingError(message: string, exception?: unknown): void;
}
export const IGameLoadingEventStream = service<IGameLoadingEventStream>('IGameLoadingEventStream');

export interface IInstallSourceAwareSuccessor {
  setInstallSourceProvider(provider: () => string): void;
}
