import { json, record } from '#core/records/fields';
import { ExtraPickBalance, UNLIMITED_PICKS } from '../extraPicks/ExtraPickBalance';

export class DragonRunGameInfoDto {
  /** Milliseconds until the dragon strikes. */
  timeToHit = 0;
  extraPickBalance = record(ExtraPickBalance);
  cap = UNLIMITED_PICKS;
}

export class DragonRunHitDto {
  stepsBack = 0;
  usedShields = 0;
  hits = 0;
}

export class DragonRunProgressDto {
  round = 0;
  totalReward = json();
  totalTilesCount = 0;
  /** Counted from the start of the first round. */
  absolutePosition = 0;
  milestonesData = json();
}
