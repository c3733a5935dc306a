import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

export interface MilestoneData {
  /** The points at which the milestone is reached. */
  readonly target: number;
  readonly skuRewards: SkuRewards;
}

export class MilestoneBarModel {
  /** The milestones stand in ascending order of their targets. */
  constructor(
    public balance = 0,
    public milestones: readonly MilestoneData[] = [],
    public round = 0,
  ) {}
}

export interface MilestoneParams {
  /** The place along the bar, from 0 to 1. */
  readonly positionOffsetPercent: number;
  readonly milestoneTarget: number;
  readonly skuRewards: SkuRewards;
}

/** Returns the fill from 0 to 1. Each milestone owns an equal part of the bar, whatever its target. */
export function fillOf(points: number, milestones: readonly Pick<MilestoneData, 'target'>[]) {
  const completed = milestones.filter(({ target }) => target <= points).length;
  const next = milestones[completed];
  if (!next) return milestones.length ? 1 : 0;
  const previous = milestones[completed - 1]?.target ?? 0;
  return (completed + (points - previous) / (next.target - previous)) / milestones.length;
}
