import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, nullable, record, string } from '#core/records/fields';
import { BaseResponse } from '../pipeline/BaseResponse';

export class ContestsSettings extends BaseResponse {
  availableClientTypes = list(Number);
  availableInSa = false;
  contestsAvailableFromLevel = 0;
}

export enum ContestOpenStatus {
  OPENED = 0,
  CLOSED = 1,
}
export const ContestOpenStatusTools = enumTools('ContestOpenStatus', ContestOpenStatus, {
  OPENED: 'open',
  CLOSED: 'close',
});

export class ContestListEntity {
  subContestId = 0;
  /** A closed contest is listed until its player has been told of the result. */
  status = enumOf(ContestOpenStatusTools, ContestOpenStatus.OPENED);
  /** The ids of its machines. */
  gameSubtypeId = list(Number);
  logoGameSubTypeId = 0;
  /** The time to its finish. */
  ttf = 0;
  duration = 0;
  fromLevel = 0;
  toLevel = 0;
  name = string();
  jackpot = 0;
  passedEligibilityThreshold = false;
}

/** The player's place in one contest. */
export class ContestStanding {
  contestListEntity = record(ContestListEntity);
  rank = 0;
  prize = 0;
}

/** The player's score in one run of a contest. */
export class ContestUserScoreDto {
  score = 0;
  rank = int();
  contestId = int();
  runId = string();
  hasReward = false;
}

export class ContestScoreProgressDto {
  static readonly KEY = 'Contests.ScoreUpdated';

  prevScore = 0;
  score = 0;
  rank = nullable(int);
  contestId = int();
  runId = string();
}
