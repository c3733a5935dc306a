import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, record } from '#core/records/fields';
import { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import {
  GuardianGameStateResponse,
  GuardianHealthDto,
  GuardianSegmentInfo,
} from '#framework/api/miniGames/monsterGames';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';

/** `Boss` is the game against the guardian. */
export enum TreasureHuntGameType {
  Jumping = 0,
  Boss = 1,
}
export const TreasureHuntGameTypeTools = enumTools('TreasureHuntGameType', TreasureHuntGameType);

export class TreasureHuntSpotDto {
  spotId = 0;
  rewards = list(SkuReward, []);
}
export class TreasureHuntGameInfo {
  /** Chooses the art of the board. */
  boardName = '';
  extraPickBalance = record(ExtraPickBalance);
  gameType = enumOf(TreasureHuntGameTypeTools, TreasureHuntGameType.Jumping);
  position = 0;
  spots = list(TreasureHuntSpotDto, []);
  guardian = record(GuardianHealthDto);
  /** Its `gameFinished` says that all guardians of the hunt are defeated. */
  guardianState = record(GuardianGameStateResponse);
  /** The wedges of the guardian's wheel. */
  guardianSegments = list(GuardianSegmentInfo, []);
  /** What the guardian's defeat pays. */
  guardianRewards = list(SkuReward, []);
  /** Milliseconds until a new hunt begins, once one is finished. */
  timeToNextHunt = 0;
}

export class TreasureHuntSpinDto {
  /** The spot on which the figure lands. */
  position = 0;
  /** The number on the wheel. */
  wedgeValue = 0;
  rewards = list(SkuReward, []);
  isBoardFinished = false;
  guardianRewards = list(SkuReward, []);
  extraPickBalance = record(ExtraPickBalance);
}

export class TreasureHuntApi extends restApi('TreasureHunt', {
  getGameInfoAsync: get('info', TreasureHuntGameInfo, (game: number) => ({ game })),
  spinAsync: post('spin', TreasureHuntSpinDto, (game: number, requestGUID: string) => ({ game, requestGUID })),
}) {}

export class GuardianShotDto {
  /** The wedge on which the wheel stops, counted from 0. */
  wedge = int();
  shotCount = 0;
  damage = 0;
  isDefeated = false;
  rewards = list(SkuReward, []);
  extraPickBalance = record(ExtraPickBalance);
}
export class GuardianGameApi extends restApi('GuardianGame', {
  getShotInfoAsync: post('shot', GuardianShotDto, (game: number, requestGUID: string) => ({ game, requestGUID })),
}) {}
