import { int, list, nullable, record, string } from '#core/records/fields';
import { ContestsSettings, ContestStanding } from '#framework/api/contests/contestRecords';
import { get, orNone, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { ServerType } from '#framework/enums/ServerType';

export class ClientContestInfoDto {
  subContestId = int();
  /** The milliseconds to its finish. */
  ttf = 0;
  /** What a player has to bet for a place. */
  eligibilityTh = 0;
  /** All prizes together. */
  jackpot = 0;
  /** How many players have a place. */
  passedEligibilityThreshold = 0;
}

/** How the player stands. */
export class ContestUserInfoDto {
  value = 0;
  /** 0 below the threshold. */
  rank = 0;
  /** What the place has won. It was granted before the answer, and only once. */
  rewards = list(SkuReward, []);
}

export class ContestPlayerDto {
  userId = 0;
  userName = string();
  avatarId = nullable(int);
  credentialValue = string();
  countryCode = string();
  level = 0;
  value = 0;
  rank = 0;
}

/** The prize of each place from one to another, both included. */
export class ContestPrizeDto {
  placeFrom = 0;
  placeTo = 0;
  amount = 0;
}

export class ContestInfoResponse {
  clientContestInfoDto = record(ClientContestInfoDto, new ClientContestInfoDto());
  userInfoDto = record(ContestUserInfoDto);
  /** The players who have a place, in its order. */
  players = list(ContestPlayerDto, []);
  prizes = list(ContestPrizeDto, []);
  standAlone = true;
}

export class ContestWinning {
  gameSubType = list(Number, []);
  logoGameSubTypeId = 0;
  name = string();
  /** Milliseconds since 1970. */
  contestEndTs = 0;
  rank = 0;
  prize = 0;
}

export class ContestService extends restApi(ServerType.Contests, {
  getContestsSettingsAsync: get('settings', ContestsSettings),
  getContestsAsync: get('contests', list.of(ContestStanding)),
  getContestInfoAsync: get('contests/{subContestId}', ContestInfoResponse, (subContestId: number) => ({
    subContestId,
  })),
  getWinningsAsync: get('winnings', list.of(ContestWinning)),
  getContactTokenAsync: orNone(get('contact-token', String, (user: number) => ({ user }))),
}) {}
