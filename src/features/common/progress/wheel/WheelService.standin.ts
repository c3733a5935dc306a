import { coins, grantReward, type Unit, unitsOfBundle, bundles } from '#framework/api/rewards/BundlesApi.standin';
import { SkuId } from '#framework/enums/SkuId';
import { answers, playerState } from '#standin/answers';
import type { Player } from '#standin/Player';
import { WheelService } from './WheelService';

const prizes: readonly Unit[] = [
  coins(250_000),
  { skuId: SkuId.TreatPoints, skuData: { treatAmount: 20 } },
  coins(25_000),
  { skuId: SkuId.Collectibles, skuData: { packageId: 1 } },
  coins(100_000),
  { skuId: SkuId.XpMultiplier, skuData: { multiplier: 2, durationInMins: 30 } },
  coins(50_000),
  { skuId: SkuId.Tokens, skuData: { amount: 5 } },
];
const firstBundleId = 8800;

/** The id of the wedge that the next spin stops on. Without one it is drawn. */
export const nextWedge = playerState('nextWheelWedge', (): { id?: number } => ({}));

/** A feature that wants other prizes replaces the bundles of these wedges. */
export function wedgesOf(player: Player) {
  return prizes.map((prize, index) => {
    player.state(bundles)[firstBundleId + index] ??= [prize];
    return { id: index + 1, bundleId: firstBundleId + index, jackpot: index === 0 };
  });
}

export default answers(WheelService, {
  getWheelAsync: ({ type, configId }, player) => ({ id: Number(configId), type, wedges: wedgesOf(player) }),
  spinAsync: (_fields, player) => {
    const wedges = wedgesOf(player);
    const next = player.state(nextWedge);
    const winnerWedge = wedges.find(({ id }) => id === next.id) ?? wedges[player.random.next(wedges.length)]!;
    delete next.id;
    return {
      winnerWedge,
      rewards: unitsOfBundle(player, winnerWedge.bundleId).map((unit) => grantReward(player, unit)),
    };
  },
});
