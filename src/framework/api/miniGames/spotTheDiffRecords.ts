import { enumTools } from '#core/records/enumTools';
import { date, enumOf, int, list, record } from '#core/records/fields';

export class SpotTheDiffCoordinatesDto {
  coordinateX = 0;
  coordinateY = 0;
  width = 0;
  height = 0;
}

export class SpotTheDiffFindResponse {
  /** The place of the difference that was just found. */
  coordinates = record(SpotTheDiffCoordinatesDto);
  foundElements = int();
  isStageFinished = false;
}

export enum SpotTheDiffStageStatus {
  Locked = 0,
  /** The one that can be played now. */
  Available = 1,
  Completed = 2,
}
export const SpotTheDiffStageStatusTools = enumTools('SpotTheDiffStageStatus', SpotTheDiffStageStatus);

export class SpotTheDiffLevelResponse {
  levelId = int();
  /** The name under which the two pictures are stored. */
  assetName = '';
  targetElements = int();
}

/** Where the player is in a stage that has begun. */
export class SpotTheDiffLevelTimeResponse {
  levelId = int();
  /** Milliseconds for this level and all after it. */
  remainingTime = 0;
}

export class SpotTheDiffStageResponse {
  stageId = int();
  tilesEntryCost = int();
  status = enumOf(SpotTheDiffStageStatusTools, SpotTheDiffStageStatus.Locked);
  bundleId = int();
  coinsAmount = 0;
  /** Milliseconds for all levels, and those that a wrong tap costs. */
  duration = 0;
  penalty = 0;
  levels = list(SpotTheDiffLevelResponse, []);
  levelTime = record(SpotTheDiffLevelTimeResponse);
}

export class SpotTheDiffFeatureInfoResponse {
  configId = int();
  tilesBalance = int();
  isMaxedOut = false;
  isTileAchievedFromPayment = false;
  /** How much of the way to the next tile is done. */
  tileProgressPercentage = 0;
  endDate = date();
  stages = list(SpotTheDiffStageResponse, []);
}
