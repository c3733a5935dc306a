import type { ContestListEntity, ContestStanding } from '#framework/api/contests/contestRecords';
import type { GameLoadingIcon } from '../icons/GameLoadingIcon';
import type { SlotModel } from '../icons/SlotModel';

/** A standing that names its contest. Times are milliseconds. */
export type ContestEntry = Pick<ContestStanding, 'rank'> & { readonly contestListEntity: ContestListEntity };

export class ContestItemModel {
  readonly contestId: number;
  /** The time that is left; the room counts it down. */
  ttf = 0;
  rank = 0;
  duration = 0;
  name = '';
  jackpot = 0;
  passedEligibilityThreshold = false;

  constructor(
    entry: ContestEntry,
    /** The model of the logo comes first. */
    readonly slotModels: readonly SlotModel[],
    readonly createIcon: () => GameLoadingIcon,
  ) {
    this.contestId = entry.contestListEntity.subContestId;
    this.update(entry);
  }

  update({ contestListEntity, rank }: ContestEntry) {
    const { ttf, duration, name = '', jackpot, passedEligibilityThreshold } = contestListEntity;
    Object.assign(this, { ttf, duration, name, jackpot, passedEligibilityThreshold, rank });
  }
}
