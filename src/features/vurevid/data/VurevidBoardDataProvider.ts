import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { MachineStageRunEvent } from '#app/stages/slot/machineMessages';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IVurevidApi } from '#framework/api/teamRace/VurevidApi';
import {
  type VurevidTeamDto,
  VurevidBoardMessageType,
  type VurevidRunInfoDto,
} from '#framework/api/teamRace/vurevidRecords';
import { IGameSession } from '#framework/services/session/IGameSession';
import { PlayerState } from '../../common/PlayerState';
import { VurevidCycleDataProvider } from './VurevidCycleDataProvider';
import { VurevidDynamicAssetsConfigProvider } from './VurevidDynamicAssets';
import {
  ShowVurevidScoreUpdatedEvent,
  Vurevid2SocialToasterEvent,
  VurevidBoardScoreUpdatedEvent,
  VurevidCurrentUserScoreChangedEvent,
  VurevidRunUpdatedEvent,
} from './vurevidMessages';
import { VurevidBoardInfo, type VurevidLeaderboardUserInfo, VurevidScoreUpdateInfo } from './vurevidModels';
import { reportErrors, VurevidBusinessEventStream } from './vurevidReporting';

const usualFinalists = 3;

interface VurevidBoardState {
  readonly runId: string | undefined;
  readonly messageType: VurevidBoardMessageType;
  readonly vurevidBoardInfo?: VurevidBoardInfo;
  /** The player among the members. */
  readonly sessionUser?: VurevidLeaderboardUserInfo;
  readonly previousRunInfo: VurevidRunInfoDto | undefined;
}

/** Holds the board of the player's team, and tells what has changed on it. */
export class VurevidBoardDataProvider {
  readonly handleError = reportErrors();
  /** What the player has scored since it was last shown. */
  vurevidScoreUpdateInfo: VurevidScoreUpdateInfo | undefined;
  private triggerFinalists = usualFinalists;
  private readonly api = inject(IVurevidApi);
  private readonly cycle = inject(VurevidCycleDataProvider);
  private readonly session = inject(IGameSession);
  private readonly events = inject(IEventAggregator);
  private readonly businessEventStream = inject(VurevidBusinessEventStream);
  private readonly createConfigProvider = inject.factory(VurevidDynamicAssetsConfigProvider);
  private readonly log = new Logger('VurevidBoardDataProvider');
  private readonly board = new PlayerState<VurevidTeamDto, VurevidBoardState>({
    read: (token) => this.api.getBoardAsync(token),
    build: (board) => this.stateOf(board),
  });
  readonly changed = this.board.changed;
  private readonly listening = listens(
    this,
    on(
      LobbyStageOnRunEvent,
      this.updateIfOutdatedAsync,
      'An exception occurred when trying to update vurevid board on stage changed',
    ),
    on(MachineStageRunEvent, this.enterMachineAsync),
    on(VurevidRunUpdatedEvent, this.readRunAsync, 'An exception occurred when trying to update vurevid board'),
  );

  constructor() {
    this.changed.add(this.onBoardChanged, this);
  }

  get isInitialized() {
    return !!this.boardInfo;
  }

  get boardInfo() {
    return this.board.current?.vurevidBoardInfo;
  }

  get sessionUser() {
    return this.board.current?.sessionUser;
  }

  get previousRunInfo() {
    return this.board.current?.previousRunInfo;
  }

  /** The score of the team; -1 while it is not known. */
  get commandScore() {
    return this.boardInfo?.totalScore ?? -1;
  }

  async whenInitializedAsync(token?: CancellationToken) {
    if (this.board.isOutdated) await this.board.getAsync(token);
    await this.board.settledAsync(token);
  }

  async refreshAsync(token?: CancellationToken) {
    if (this.cycle.isJoinedToCycle) await this.board.refreshAsync(token);
  }

  /** Takes a pushed board. One of another run, or one that was overtaken by what is held, is dropped. */
  async updateBoardInfo(board: VurevidTeamDto | undefined) {
    if (!board || !this.cycle.isJoinedToCycle) return;
    if (board.runId && board.runId !== this.cycle.activeRunInfo?.id) return;
    const isOld = board.runId === this.board.current?.runId && board.totalScore < this.commandScore;
    if (!isOld || !board.members?.length) await this.board.receiveAsync(board);
  }

  /** Call it when the player has seen the gains. */
  clearAccumulatedScore() {
    this.vurevidScoreUpdateInfo = undefined;
  }

  /** Reads how many of the best are watched for the news of a climb. */
  async initializeTriggerFinalistAsync() {
    const configProvider = this.createConfigProvider();
    try {
      const config = await configProvider.getDynamicConfigAsync();
      const count = Number(config?.find(({ key }) => key === 'SocialToaster_TriggerFinalists')?.value);
      this.triggerFinalists = Number.isInteger(count) ? count : usualFinalists;
    } catch (error) {
      this.handleError('Error during Initialize Trigger Finalist', error);
    } finally {
      configProvider.dispose();
    }
  }

  private async updateIfOutdatedAsync() {
    if (this.board.isOutdated && this.cycle.isJoinedToCycle) await this.board.refreshAsync();
  }

  private async enterMachineAsync() {
    this.clearAccumulatedScore();
    await this.updateIfOutdatedAsync();
  }

  private async readRunAsync() {
    if (!this.cycle.isJoinedToCycle) return;
    await whenAll([this.initializeTriggerFinalistAsync(), this.board.refreshAsync()]);
  }

  private stateOf(board: VurevidTeamDto): VurevidBoardState {
    const held = this.board.current;
    const { runId, messageType, previousRunInfo = held?.previousRunInfo } = board;
    if (!board.members?.length) return { ...held, runId, messageType, previousRunInfo };
    const vurevidBoardInfo = new VurevidBoardInfo(board);
    const userId = String(this.session.sessionInfo?.userDbId);
    const sessionUser = vurevidBoardInfo.legionUsers.find(({ id }) => id === userId);
    if (!sessionUser) throw new Error(`The board lacks the player ${userId}`);
    return { runId, messageType, vurevidBoardInfo, sessionUser, previousRunInfo };
  }

  private onBoardChanged(state: VurevidBoardState | undefined, before: VurevidBoardState | undefined) {
    if (!state) {
      this.clearAccumulatedScore();
      const text = 'Invalidating board service to an initial state: the session has been changed';
      return this.businessEventStream.trackDataState(text);
    }
    const { vurevidBoardInfo: board, sessionUser } = state;
    if (!board || !sessionUser) return;
    const former = before?.runId === state.runId ? before : undefined;
    if (!former) this.clearAccumulatedScore();
    if (former?.sessionUser && state.messageType === VurevidBoardMessageType.Score_Updated) {
      this.checkCurrentUserScoreChanged(former.sessionUser.score, sessionUser.score);
    }
    if (former?.vurevidBoardInfo) this.updatePositionsOfMembers(board, former.vurevidBoardInfo);
    this.events.sendMessage(new VurevidBoardScoreUpdatedEvent(board.totalScore));
  }

  private checkCurrentUserScoreChanged(oldScore: number, newScore: number) {
    const delta = newScore - oldScore;
    const held = this.vurevidScoreUpdateInfo;
    if (!held?.winAmount) {
      this.vurevidScoreUpdateInfo = new VurevidScoreUpdateInfo(delta, newScore);
      if (delta > 0) this.events.sendMessage(new VurevidCurrentUserScoreChangedEvent(this.vurevidScoreUpdateInfo));
      return;
    }
    held.winAmount += delta;
    held.score = newScore;
    this.events.sendMessage(new ShowVurevidScoreUpdatedEvent(held));
  }

  private updatePositionsOfMembers(board: VurevidBoardInfo, former: VurevidBoardInfo) {
    const finalists = this.sortLegionUsers(board);
    const formerFinalists = this.sortLegionUsers(former);
    this.log.debug(`finalists  ${finalists.length}, prevFinalists  ${formerFinalists.length}`);
    const climber = finalists.find((user) => {
      const place = formerFinalists.find(({ id }) => id === user.id)?.place ?? Infinity;
      return user.score > 0 && user.place < place && user.id !== this.sessionUser?.id;
    });
    if (climber) this.events.sendMessage(new Vurevid2SocialToasterEvent(climber));
  }

  private sortLegionUsers({ legionUsers }: VurevidBoardInfo) {
    return legionUsers.toSorted((one, other) => one.place - other.place).slice(0, this.triggerFinalists);
  }
}
