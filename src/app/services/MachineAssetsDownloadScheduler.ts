import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { fromResult, runAndForget } from '#core/tasks/tasks';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { GameAssetsDownloadedEvent } from '#framework/assets/assetEvents';
import { IRemoteAssetsManager } from '#framework/assets/downloads/IRemoteAssetsManager';
import { MachineResourceManager } from '#framework/assets/downloads/MachineResourceManager';
import { type MachineBundle, RemoteMachineProvider } from '#framework/assets/downloads/RemoteMachineProvider';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType, RemoteAssetsTypeTools } from '#framework/enums/RemoteAssetsType';
import { type GameInfoData, GamesInfoReceivedEvent } from '#framework/services/lobby/GameInfoData';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSession } from '#framework/services/session/IGameSession';
import { AuthenticationSessionChangedEvent } from '#framework/services/session/sessionEvents';
import { FirstEntranceSkippedLobbyEvent, FirstLobbyRunPerSessionEvent } from '../lobby/lobbyEvents';

const log = new Logger('MachineAssetsDownloadScheduler');

/** Downloads the new and the featured machines in the background, once the lobby and its own packages are there. */
export class MachineAssetsDownloadScheduler {
  private readonly machines = inject(MachineResourceManager);
  private readonly machineProvider = inject(RemoteMachineProvider);
  private readonly vezavManager = inject(IVezavManager);
  private readonly remoteAssets = inject.optional(IRemoteAssetsManager);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly levelWatch = inject(IGameSession).levelChanged.add(() => this.runManager(true), this);
  private readonly listening = listens(
    this,
    on(AuthenticationSessionChangedEvent, () => (this.hasLobbyRun = false)),
    on(GamesInfoReceivedEvent, ({ gamesInfo }) => this.startUpdatePackagesInfoAsync(gamesInfo)),
    on(FirstLobbyRunPerSessionEvent, this.onLobbyRun),
    on(FirstEntranceSkippedLobbyEvent, this.onLobbyRun),
    on(GameAssetsDownloadedEvent, this.onRemoteAssetsDownloaded),
  );
  private areRemoteAssetsDownloaded = false;
  private hasLobbyRun = false;
  private subGames: readonly GameSubType[] = [];
  private bundles: readonly MachineBundle[] | undefined;

  get featuredGameIds() {
    return idsOf(this.subGames.filter(({ featureGame }) => featureGame));
  }

  get newGameIds() {
    return idsOf(this.subGames.filter(({ newGame }) => newGame));
  }

  startDownloadingAssets() {
    if (!this.featuresChecker.isEnabled(FeatureType.MachinesAutoDownload)) return;
    const { featuredGameIds, newGameIds } = this;
    const ids = [...featuredGameIds.filter((id) => !newGameIds.includes(id)), ...newGameIds].reverse();
    const jackpot = RemoteAssetsTypeTools.toText(RemoteAssetsType.Jackpot);
    if (ids.length && !this.remoteAssets?.isDownloaded(jackpot)) this.remoteAssets?.downloadOrPrioritize(jackpot, true);
    for (const id of ids) {
      if (this.bundles?.some((bundle) => bundle.id === id)) this.startDownloadMachine(id);
    }
  }

  /** Ends at once; false when the request for the packages could not even be started. */
  startUpdatePackagesInfoAsync({ response, subGames }: GameInfoData): Promise<boolean> {
    this.vezavManager.setGamesInfo(response);
    this.subGames = subGames;
    try {
      const packages = this.machineProvider.getGamePackages(subGames);
      runAndForget(this.updatePackagesInfoAsync(packages), this, 'Failed GetMachinesUrlAsync');
      return fromResult(true);
    } catch (error) {
      log.error('Failed GetMachinesUrlAsync', error);
      return fromResult(false);
    }
  }

  dispose() {
    this.listening.dispose();
    this.levelWatch.dispose();
  }

  private onLobbyRun() {
    this.hasLobbyRun = true;
    this.startWhenIdle();
  }

  private onRemoteAssetsDownloaded() {
    this.areRemoteAssetsDownloaded = true;
    this.startWhenIdle();
  }

  private async updatePackagesInfoAsync(packages: Promise<MachineBundle[]>) {
    this.bundles = await packages;
    this.runManager(false);
    this.startWhenIdle();
  }

  private runManager(levelUp: boolean) {
    if (!this.bundles) return;
    const locked = this.subGames.filter((game) => this.vezavManager.isLocked(game));
    const lockedIds = idsOf(locked.sort((a, b) => a.levelTypeId - b.levelTypeId));
    const pendingIds = idsOf(this.subGames).filter((id) => !lockedIds.includes(id));
    const hasBundle = (id: number) => this.bundles!.some((bundle) => bundle.id === id);
    this.machines.run(
      this.bundles,
      pendingIds.filter(hasBundle),
      lockedIds.filter(hasBundle),
      levelUp,
      lockedIds.find(hasBundle),
    );
  }

  private startWhenIdle() {
    const isLineFree = this.areRemoteAssetsDownloaded || !this.remoteAssets;
    if (this.hasLobbyRun && isLineFree && this.bundles) this.startDownloadingAssets();
  }

  /** Queues it behind any machine that the player has asked for. */
  private startDownloadMachine(id: number) {
    this.machines.downloadInBackground(id);
  }
}

const idsOf = (games: readonly GameSubType[]) => games.map(({ gameSubTypeId }) => gameSubTypeId);
