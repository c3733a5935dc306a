import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { ReelsMatrixTools } from '../../net/features/ReelsMatrixTools';
import {
  AnticipationMaxIconConfig,
  IAnticipationMaxIconConfig,
  IconLimitConfig,
  IntRange,
  type ReelIndexesIconLimitConfig,
} from './anticipationConfigs';

export interface AnticipationEntry {
  readonly reel: number;
}

export interface IAnticipatorCalculator {
  /** Returns the reels that are anticipated for these icons. */
  calculate(iconIds: readonly number[], reels: ReelIcons): AnticipationEntry[];
}
export const IAnticipatorCalculator = service<IAnticipatorCalculator>('IAnticipatorCalculator');

/** Without a configuration it anticipates every reel behind the icons that are one short of a win. */
export class IconLimitAnticipatorCalculator implements IAnticipatorCalculator {
  constructor(private readonly configuration: IconLimitConfig | ReelIndexesIconLimitConfig = usualLimits()) {}

  calculate(iconIds: readonly number[], reels: ReelIcons) {
    const { configuration: limits } = this;
    const allowed = 'reelIndexes' in limits ? limits.reelIndexes : limits.reelIndexLimit?.toList();
    return [...reels.keys()].flatMap((reel) => {
      const count = ReelsMatrixTools.find(reels.slice(0, reel), iconIds).length;
      return (allowed?.includes(reel) ?? true) && limits.iconCountLimit?.contains(count) ? [{ reel }] : [];
    });
  }
}

function usualLimits() {
  const config = inject.optional(IAnticipationMaxIconConfig) ?? new AnticipationMaxIconConfig();
  return new IconLimitConfig(new IntRange(config.anticipationMaxIconForWin[0], Infinity));
}

/** Anticipates only when the wilds alone would be anticipated. */
export class WildGatedAnticipationCalculator implements IAnticipatorCalculator {
  constructor(
    private readonly wildCalculator: IAnticipatorCalculator,
    private readonly allCalculator: IAnticipatorCalculator,
    private readonly wildIds: readonly number[],
  ) {}

  calculate(iconIds: readonly number[], reels: ReelIcons) {
    return this.wildCalculator.calculate(this.wildIds, reels).length
      ? this.allCalculator.calculate(iconIds, reels)
      : [];
  }
}
