import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { UserBonusMessage } from '#framework/api/bonus/userBonusRecords';
import { ContestScoreProgressDto } from '#framework/api/contests/contestRecords';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { ActiveTournamentInfoUpdatedEvent, TournamentRewardReceivedEvent } from './tournamentMessages';
import { ITournamentsDataProvider } from './TournamentsDataProvider';

/** Hears what the server tells of the tournaments, once the client knows the player's run. */
export class TournamentsMessageListener extends MessageListenerBase {
  private readonly dataProvider = inject(ITournamentsDataProvider);
  private readonly bonusService = inject(IBonusService);
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(this, on(ActiveTournamentInfoUpdatedEvent, this.subscribeToRun));
  protected readonly onSubscribe = pushes({
    [ContestScoreProgressDto.KEY]: [ContestScoreProgressDto, this.takeScore],
    [UserBonusMessage.KEY]: [UserBonusMessage, this.takeBonus],
  });

  private subscribeToRun() {
    if (this.dataProvider.activeTournamentInfo) this.subscribe();
  }

  /** The next push does not wait for what this one leads to, such as the reading of the leaderboard. */
  private takeScore(progress: ContestScoreProgressDto) {
    runAndForget(this.dataProvider.takeScoreAsync(progress), this, 'Could not take the score of the tournament');
  }

  private takeBonus({ bonusTypeId }: UserBonusMessage) {
    if (bonusTypeId !== NewUserBonusType.TournamentReward) return;
    this.bonusService.resetBonusCache();
    this.events.sendMessage(new TournamentRewardReceivedEvent());
  }
}
