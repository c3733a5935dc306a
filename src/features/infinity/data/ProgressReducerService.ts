import { inject } from '#core/di/inject';
import type { BoardHealthInfo } from '#framework/api/boardGames/boardRecords';
import { IProgressReducerApi } from './BoardGameApi';

export class ProgressReducerMultiplier {
  constructor(
    readonly active = false,
    /** These are milliseconds. */
    readonly duration = 0,
    readonly multiplier = 0,
  ) {}
}

/** The guardian's health: `remainingPoints` of `initialValue`. */
export class ProgressReducerGoal {
  readonly initialValue: number;
  readonly remainingPoints: number;
  readonly multiplier: ProgressReducerMultiplier | undefined;

  constructor({ initialValue, remainingPoints, multiplier }: BoardHealthInfo) {
    this.initialValue = initialValue;
    this.remainingPoints = remainingPoints;
    if (multiplier) {
      this.multiplier = new ProgressReducerMultiplier(multiplier.active, multiplier.duration, multiplier.multiplier);
    }
  }
}

export class ProgressReducerService {
  private readonly api = inject(IProgressReducerApi);

  getConfigAsync(boardId: number) {
    return this.api.getHitPointConfigurationAsync(boardId);
  }

  async getGoalAsync(boardId: number) {
    return new ProgressReducerGoal(await this.api.getGoalAsync(boardId));
  }

  /** The server books the prize once for each id. */
  collectBonusAsync(boardId: number, requestGUID: string) {
    return this.api.collectBonusAsync(boardId, requestGUID);
  }
}
export { ProgressReducerService as IProgressReducerService };
