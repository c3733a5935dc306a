import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { MachineStageRunEvent } from '#app/stages/slot/machineMessages';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IVurevidApi } from '#framework/api/teamRace/VurevidApi';
import { VurevidMilestonesInfo, VurevidMilestoneThresholds } from '#framework/api/teamRace/vurevidMilestones';
import type { VurevidMilestonesDto } from '#framework/api/teamRace/vurevidRecords';
import { VurevidCycleType } from '#framework/enums/VurevidCycleType';
import { PlayerState } from '../../common/PlayerState';
import { VurevidCycleDataProvider } from './VurevidCycleDataProvider';
import { VurevidBoardScoreUpdatedEvent, VurevidRunUpdatedEvent } from './vurevidMessages';
import { reportErrors, VurevidBusinessEventStream } from './vurevidReporting';

interface VurevidMilestoneServiceState {
  readonly milestoneInfo: VurevidMilestonesInfo;
  /** The thresholds of the run before. */
  readonly previousMilestonesInfo: VurevidMilestoneThresholds | undefined;
}

/** Holds the milestones of the run, and reads them anew when the team has reached the next one. A race has none. */
export class VurevidMilestoneDataProvider {
  readonly handleError = reportErrors();
  private readonly api = inject(IVurevidApi);
  private readonly cycle = inject(VurevidCycleDataProvider);
  private readonly businessEventStream = inject(VurevidBusinessEventStream);
  private readonly milestones = new PlayerState<VurevidMilestonesDto, VurevidMilestoneServiceState>({
    read: (token) => this.api.getMilestonesAsync(token),
    build: (answer) => ({
      milestoneInfo: new VurevidMilestonesInfo(answer),
      previousMilestonesInfo:
        answer.previousMilestonesInfo && new VurevidMilestoneThresholds(answer.previousMilestonesInfo),
    }),
  });
  readonly changed = this.milestones.changed;
  private readonly onStageChanged =
    'An exception occurred when trying to update vurevid milestone data on stage changed';
  private readonly listening = listens(
    this,
    on(LobbyStageOnRunEvent, this.updateIfOutdatedAsync, this.onStageChanged),
    on(MachineStageRunEvent, this.updateIfOutdatedAsync, this.onStageChanged),
    on(VurevidRunUpdatedEvent, this.updateMilestoneInfoAsync),
    on(
      VurevidBoardScoreUpdatedEvent,
      this.handleVurevidBoardScoreUpdatedEvent,
      'An exception occurred when trying to update vurevid milestone state on message received',
    ),
  );

  constructor() {
    this.changed.add((state) => {
      const text = 'Invalidating milestone service to an initial state: the session has been changed';
      if (!state) this.businessEventStream.trackDataState(text);
    }, this);
  }

  get milestoneInfo() {
    return this.milestones.current?.milestoneInfo;
  }

  get previousMilestonesInfo() {
    return this.milestones.current?.previousMilestonesInfo;
  }

  async whenInitializedAsync(token?: CancellationToken) {
    if (this.milestones.isOutdated) await this.milestones.getAsync(token);
    await this.milestones.settledAsync(token);
  }

  async updateMilestoneInfoAsync() {
    if (this.hasMilestones) await this.milestones.refreshAsync();
  }

  private get hasMilestones() {
    return this.cycle.isJoinedToCycle && this.cycle.activeRunInfo?.type !== VurevidCycleType.Race;
  }

  private async updateIfOutdatedAsync() {
    if (this.milestones.isOutdated) await this.updateMilestoneInfoAsync();
  }

  /** There is no next target once all are reached. */
  private async handleVurevidBoardScoreUpdatedEvent({ score }: VurevidBoardScoreUpdatedEvent) {
    const target = this.milestoneInfo?.nearestTarget;
    if (target && score >= target) await this.updateMilestoneInfoAsync();
  }
}
