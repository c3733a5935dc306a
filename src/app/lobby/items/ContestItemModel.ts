import type { GameLoadingIcon } from '../icons/GameLoadingIcon';
import type { SlotModel } from '../icons/SlotModel';

/** A contest in the server's list, with the player's rank. Times are milliseconds. */
export interface IContestEntry {
  readonly contestListEntity: {
    readonly subContestId: number;
    readonly gameSubtypeId: readonly number[];
    readonly logoGameSubTypeId: number;
    readonly ttf: number;
    readonly duration: number;
    readonly name: string;
    readonly jackpot: number;
    readonly passedEligibilityThreshold: boolean;
  };
  readonly rank: number;
}

export class ContestItemModel {
  constructor(
    readonly contestId: number,
    /** That of the logo first. */
    readonly slotModels: readonly SlotModel[],
    /** The time that is left; the room counts it down. */
    public ttf: number,
    public rank: number,
    public duration: number,
    public name: string,
    public jackpot: number,
    public passedEligibilityThreshold: boolean,
    readonly createIcon: () => GameLoadingIcon,
  ) {}

  update({ contestListEntity, rank }: IContestEntry) {
    const { ttf, duration, name, jackpot, passedEligibilityThreshold } = contestListEntity;
    Object.assign(this, { ttf, duration, name, jackpot, passedEligibilityThreshold, rank });
  }
}
