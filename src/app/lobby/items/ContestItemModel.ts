import type { ContestListEntity, ContestStanding } from '#framework/api/contests/contestRecords';
import type { GameLoadingIcon } from '../icons/GameLoadingIcon';
import type { SlotModel } from '../icons/SlotModel';

/** A standing that names its contest. Times are milliseconds. */
export type ContestEntry = Pick<ContestStanding, 'rank'> & { readonly contestListEntity: ContestListEntity };

export class ContestItemModel {
  constructor(
    readonly contestId: number,
    /** The model of the logo comes first. */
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

  update({ contestListEntity, rank }: ContestEntry) {
    const { ttf, duration, name = '', jackpot, passedEligibilityThreshold } = contestListEntity;
    Object.assign(this, { ttf, duration, name, jackpot, passedEligibilityThreshold, rank });
  }
}
