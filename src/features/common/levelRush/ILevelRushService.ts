import { SECOND } from '#core/dates';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** A challenge to climb some levels before its time is over. */
export class LevelRushInfo {
  readonly startLevel: number;
  readonly finishLevel: number;
  /** The moment at which the time is over. One that has passed stands for no running challenge. */
  readonly timeLeft: Date;

  constructor({
    startLevel,
    finishLevel,
    timeLeftSec,
  }: {
    startLevel: number;
    finishLevel: number;
    timeLeftSec: number;
  }) {
    this.startLevel = startLevel;
    this.finishLevel = finishLevel;
    this.timeLeft = new Date(timeLeftSec > 0 ? Date.now() + timeLeftSec * SECOND : 0);
  }
}

/** Serves features that show the goal of the level rush. */
export interface ILevelRushService {
  /** There is none while no challenge runs. */
  getLevelRushInfoAsync(token?: CancellationToken): Promise<LevelRushInfo | undefined>;
}
export const ILevelRushService = service<ILevelRushService>('ILevelRushService');
