import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { RemoteAssetsCatalog } from '#framework/assets/downloads/RemoteAssetsCatalog';
import { RemoteAssetsDownloadManager } from '#framework/assets/downloads/RemoteAssetsDownloadManager';
import type { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { type RemoteAssetsType, RemoteAssetsTypeTools } from '#framework/enums/RemoteAssetsType';
import { AuthenticationSessionChangedEvent } from '#framework/services/session/sessionEvents';
import { FirstEntranceSkippedLobbyEvent, LobbyStageOnRunEvent } from '../../lobby/lobbyEvents';

/** Answers for the packages of the features, and starts their downloads once the player has reached the game. */
export class RemoteAssetsCommander implements IRemoteAssetsCommander {
  private readonly catalog = inject(RemoteAssetsCatalog);
  private readonly manager = inject(RemoteAssetsDownloadManager);
  private readonly listening = listens(
    this,
    on(AuthenticationSessionChangedEvent, () => (this.hasRun = false)),
    on(LobbyStageOnRunEvent, this.start),
    on(FirstEntranceSkippedLobbyEvent, this.start),
  );
  private hasRun = false;

  constructor() {
    this.manager.processNewBundles(this.catalog.bundles, this.listedIds, []);
  }

  /** A package that is not listed needs no download. One that is missing is queued, since the caller wants it. */
  isDownloaded(type: RemoteAssetsType) {
    const id = RemoteAssetsTypeTools.toText(type);
    this.manager.request(id);
    return !this.catalog.contains(id) || this.manager.isDownloaded(id);
  }

  async isAvailable(type: RemoteAssetsType) {
    return this.isDownloaded(type);
  }

  checkToPrioritizeDownloading(type: RemoteAssetsType) {
    this.manager.downloadOrPrioritize(RemoteAssetsTypeTools.toText(type), true);
  }

  private get listedIds() {
    return this.catalog.bundles.map(({ id }) => id);
  }

  /** Each visit to the lobby gives the packages that have failed a new chance. */
  private start() {
    if (!this.hasRun) this.manager.run(this.catalog.bundles, this.listedIds, []);
    this.hasRun = true;
    this.manager.startDownloads();
  }
}
