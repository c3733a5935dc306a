import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { timeTexts, toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { HOUR } from '#core/dates';
import type { ChestInfo } from '#framework/api/rewards/describedRewards';
import type { ContestInfoResponse, ContestPlayerDto, ContestWinning } from './ContestService';

/** Computes a value when it is first asked for. */
export function lazyOf<T>(compute: () => T): () => T {
  let kept: { readonly value: T } | undefined;
  return () => (kept ??= { value: compute() }).value;
}

/** "19:59", and from an hour on "01:30:00". */
export function clockText(milliseconds: number): string {
  if (milliseconds >= HOUR) return toTimeWithTotalDaysAndHoursString(milliseconds);
  const { minutes, seconds } = timeTexts(milliseconds, {});
  return `${minutes}:${seconds}`;
}

export class ContestTop3ItemData {
  constructor(
    readonly player: ContestPlayerDto,
    readonly prize: number,
  ) {}
}

export class ContestWinningHistoryItemData {
  constructor(
    readonly entry: ContestWinning,
    /** The machine's icon, which is made when the row is first seen. */
    readonly icon: () => Promise<SceneUiControlBase | undefined>,
  ) {}
}

/** What the panel shows of one answer. Its lists are made when the player opens them. */
export class ContestInfo {
  constructor(
    readonly dto: ContestInfoResponse,
    readonly standAlone: boolean,
    private readonly lazyRank: () => number,
    private readonly lazyTop3: () => readonly ContestTop3ItemData[],
    private readonly lazyRunning: () => readonly ContestPlayerDto[],
    private readonly lazyHistory: () => Promise<readonly ContestWinningHistoryItemData[]>,
  ) {}

  get rank() {
    return this.lazyRank();
  }

  get top3() {
    return this.lazyTop3();
  }

  get running() {
    return this.lazyRunning();
  }

  get history() {
    return this.lazyHistory();
  }
}

// Prizes beyond coins.

export enum ContestRewardType {
  Collectibles,
  ExtraPicks,
}
export abstract class ContestRewardDto {
  /** The last place that wins it. */
  constructor(readonly placeTo: number) {}
}
export class CollectiblesRewardDto extends ContestRewardDto {
  constructor(
    placeTo: number,
    readonly currentPackageInfo: ChestInfo,
    readonly isSpecialChest = false,
  ) {
    super(placeTo);
  }
}
export class ExtraPicksRewardDto extends ContestRewardDto {}
