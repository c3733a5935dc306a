import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, record } from '#core/records/fields';
import { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { get, orNone, post, restApi } from '#framework/api/pipeline/restApi';
import { SkuReward } from '#framework/api/rewards/SkuReward';

/** Only a closed door can be picked. The others show what was behind it. */
export enum MazeDoorState {
  Closed = 0,
  Empty = 1,
  Coins = 2,
  Reward = 3,
  Multiplier = 4,
  NextRoom = 5,
}
export const MazeDoorStateTools = enumTools('MazeDoorState', MazeDoorState);

export class MazeDoorDto {
  position = int();
  state = enumOf(MazeDoorStateTools, MazeDoorState.Closed);
  rewards = list(SkuReward, []);
}
export class MazeMilestoneDto {
  /** The way out of this room pays the milestone. */
  roomNumber = int();
  rewards = list(SkuReward, []);
  isLastMilestone = false;
}
export class MazeProgressDto {
  /** Counted from 1. */
  roomNumber = int();
  roomsCount = int();
  milestones = list(MazeMilestoneDto, []);
}
export class MazeStateResponse {
  gameProgress = record(MazeProgressDto);
  doorStates = list(MazeDoorDto, []);
  extraPickBalance = record(ExtraPickBalance);
}
export class MazePickResponse {
  door = record(MazeDoorDto);
  extraPickBalance = record(ExtraPickBalance);
}

export class MazeApi extends restApi('Maze', {
  getStateAsync: get('state', MazeStateResponse, (gameId: number) => ({ gameId })),
  pickAsync: post('pick', MazePickResponse, (gameId: number, position: number, requestGUID: string) => ({
    gameId,
    position,
    requestGUID,
  })),
  upgradeCurrentMilestoneAsync: orNone(
    post('upgrade-current-milestone', MazeMilestoneDto, (gameId: number) => ({ gameId })),
  ),
}) {}
