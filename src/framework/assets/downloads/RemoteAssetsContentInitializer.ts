import { inject } from '#core/di/inject';
import { IFileStorage } from '#net/resources/IFileStorage';

/** Owns the storage of the downloaded packages, which needs no setting up. */
export class RemoteAssetsContentInitializer {
  readonly rootStorage = inject(IFileStorage);

  initialize(_contentManager?: unknown) {}

  dispose() {
    this.rootStorage.dispose();
  }
}
