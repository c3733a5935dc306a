import type { VurevidPlaceRangeReward } from '#framework/api/teamRace/vurevidMilestones';

interface Ranked {
  /** 0 while the player has none. */
  readonly place: number;
  readonly score: number;
}

/** Finds the reward that a player's place earns. 0 stands for none. */
export class RaceRewardBundleResolver {
  /** A player without a place gets what the last places get. */
  getUserBundleId(
    { milestoneRewards }: { readonly milestoneRewards?: readonly VurevidPlaceRangeReward[] },
    { place }: Pick<Ranked, 'place'>,
  ): number {
    if (!milestoneRewards?.length) return 0;
    if (place === 0) return milestoneRewards.at(-1)!.bundleId;
    return milestoneRewards.find(({ placeFrom, placeTo }) => placeFrom <= place && place <= placeTo)?.bundleId ?? 0;
  }

  /** The table holds the rewards of each rank by the members' places. */
  getUserRaceBundleId(
    bundleIdsByRank: ReadonlyMap<string, readonly number[]>,
    rewardThreshold: number,
    rank: number,
    { place, score }: Ranked,
  ): number {
    return (score >= rewardThreshold && place > 0 && bundleIdsByRank.get(String(rank))?.[place - 1]) || 0;
  }
}
