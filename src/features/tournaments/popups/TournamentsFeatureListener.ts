import { LobbyStage } from '#app/lobby/LobbyStage';
import { IStageHolder } from '#app/stages/IStageHolder';
import { SlotStageBase } from '#app/stages/slot/SlotStageBase';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { DynamicAssetsLoadingFinishedEvent, PackageGroupReady } from '#framework/assets/assetEvents';
import { DynamicComponentLoadingStatus } from '#framework/enums/DynamicComponentLoadingStatus';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import {
  OpenCurrentActiveTournamentPopupClickedEvent,
  OpenCurrentActiveTournamentPopupEvent,
  TournamentsOpenLeaderboardByClickEvent,
  TournamentsOpenLeaderboardPopupEvent,
  TournamentsOpenThresholdPopupClickedEvent,
  TournamentsOpenThresholdPopupEvent,
} from '../data/tournamentMessages';
import { TournamentStateTypes } from '../data/tournamentModels';
import { ITournamentsDataProvider } from '../data/TournamentsDataProvider';
import { TournamentsAssetsChecker } from '../data/tournamentsGate';
import { TournamentsErrorsEventStream } from '../data/tournamentsReporting';

/** Chooses the popup that fits the phase of the tournament, and reads the player's run as soon as its art is there. */
export class TournamentsFeatureListener {
  private readonly tournamentsDataProvider = inject(ITournamentsDataProvider);
  private readonly events = inject(IEventAggregator);
  private readonly assetsChecker = inject(TournamentsAssetsChecker);
  private readonly stages = inject(IStageHolder);
  private readonly errorsEventStream = inject(TournamentsErrorsEventStream);
  private readonly listening = listens(
    this,
    on(OpenCurrentActiveTournamentPopupEvent, () =>
      this.openPopup(TournamentsOpenThresholdPopupEvent, TournamentsOpenLeaderboardPopupEvent),
    ),
    on(OpenCurrentActiveTournamentPopupClickedEvent, () =>
      this.openPopup(TournamentsOpenThresholdPopupClickedEvent, TournamentsOpenLeaderboardByClickEvent),
    ),
    on(PackageGroupReady, this.takePackages),
    on(DynamicAssetsLoadingFinishedEvent, this.takeDynamicAssets),
  );

  constructor() {
    // A level may open the tournaments when their art is there already.
    const start = (feature: FeatureType) =>
      feature === FeatureType.Tournaments ? this.startTournamentAsync() : undefined;
    const { onFeatureStatusChanged } = inject(IFeaturesChecker);
    inject(ILifetimeScope).owns(onFeatureStatusChanged.add(start, this, 'Could not start the tournament'));
  }

  handleError(text: string, error: unknown) {
    if (!isCanceled(error)) this.errorsEventStream.logToEventStream(text, error);
  }

  private openPopup(threshold: new () => object, leaderboard: new () => object) {
    const { phase } = this.tournamentsDataProvider;
    if (phase === TournamentStateTypes.Default) return;
    this.events.sendMessage(phase === TournamentStateTypes.Active ? new leaderboard() : new threshold());
  }

  private async takePackages({ assetsType }: PackageGroupReady) {
    if (assetsType === RemoteAssetsType.Tournaments) await this.startTournamentAsync();
  }

  private async takeDynamicAssets(message: DynamicAssetsLoadingFinishedEvent) {
    if (isArtOf(this.assetsChecker, message)) await this.startTournamentAsync();
  }

  private async startTournamentAsync() {
    if (!this.assetsChecker.isAssetsReady() || !isInLobbyOrMachine(this.stages)) return;
    await this.tournamentsDataProvider.initActiveTournamentsAsync();
  }
}

export const isInLobbyOrMachine = ({ currentStage }: IStageHolder) =>
  currentStage instanceof LobbyStage || currentStage instanceof SlotStageBase;
export const isArtOf = (checker: TournamentsAssetsChecker, { assetsType, status }: DynamicAssetsLoadingFinishedEvent) =>
  status === DynamicComponentLoadingStatus.Completed && checker.neededDynamicAssets.includes(assetsType);
