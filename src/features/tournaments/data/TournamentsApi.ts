import { list, record, string } from '#core/records/fields';
import { RunLeaderboard, TournamentRewardsByRange } from '#framework/api/contests/leaderboardRecords';
import { get, nothing, orNone, post, restApi } from '#framework/api/pipeline/restApi';

export class TournamentRunUser {
  rank = 0;
  score = 0;
}

/** One tournament, as the player stands in it. Its times are the milliseconds that are left. */
export class TournamentRun {
  runId = string();
  name = string();
  joined = false;
  /** The player has scored enough for the leaderboard. */
  inBoard = false;
  timeLeftToJoinRunMs = 0;
  timeLeftToEnterBoardMs = 0;
  timeToFinishMs = 0;
  /** What brings the player to the leaderboard. */
  scoreThreshold = 0;
  /** There is none before the player has joined. */
  user = record(TournamentRunUser);
}

export class ActiveTournaments {
  contestRuns = list(TournamentRun);
}

const page = (runId: string, offset: number, count: number) => ({ runId, offset, count });

export class TournamentsApi extends restApi('Tournaments', {
  getActiveTournamentsAsync: get('active-tournaments', ActiveTournaments),
  /** Takes the player into the run, also when the call is repeated. */
  joinRunAsync: post('join-run', nothing, (runId: string) => ({ runId })),
  getPlayersWithRewards: get('players-with-rewards', RunLeaderboard, page),
  getBoardWindowPlayers: get('board-window-players', RunLeaderboard, page),
  getTournamentsRewards: orNone(get('tournaments-rewards', TournamentRewardsByRange, (runId: string) => ({ runId }))),
}) {}
export { TournamentsApi as ITournamentsApi };
