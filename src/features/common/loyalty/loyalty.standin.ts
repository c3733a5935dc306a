import { HOUR } from '#core/dates';
import { runningPromotions } from '#framework/api/promotions/PromotionsApi.standin';
import { PromotionType } from '#framework/enums/PromotionType';
import { QlmStatusType } from '#framework/enums/QlmStatusType';
import { playerState } from '#standin/answers';
import { onLevelUp, onPurchase } from '#standin/features';
import type { Player } from '#standin/Player';

export const loyalty = playerState('loyalty', () => ({ points: 0, isWelcomeDue: false }));

/** The status points at which each status begins, from Bronze on. */
export const statusThresholds = [0, 150, 500, 1500, 4000, 10_000, 25_000];

export const loyaltyStatusOf = (player: Player): QlmStatusType =>
  QlmStatusType.Bronze + statusThresholds.findLastIndex((least) => player.state(loyalty).points >= least);

/** What a point is worth now, and until when. */
export const pointsBoostOf = (player: Player) =>
  player
    .state(runningPromotions)
    .find(({ type, endsAt }) => type === PromotionType.DoubleStatusPoints && endsAt > player.now);

export function doubleStatusPoints(player: Player, duration = HOUR) {
  const promotions = player.state(runningPromotions).filter(({ type }) => type !== PromotionType.DoubleStatusPoints);
  const boost = { type: PromotionType.DoubleStatusPoints, data: 2, endsAt: player.now + duration };
  player.state(runningPromotions).splice(0, Infinity, ...promotions, boost);
}

/** The points for each dollar of a purchase. */
export const purchaseRates = [
  { lowerBound: 0, upperBound: 4.99, baseRate: 1 },
  { lowerBound: 5, upperBound: 99.99, baseRate: 1.2 },
];

function earn(player: Player, points: number) {
  player.state(loyalty).points += Math.round(points * (pointsBoostOf(player)?.data ?? 1));
}

export default [
  onLevelUp((player) => earn(player, 5)),
  onPurchase((player, _units, _pageId, cost = 0) =>
    earn(player, cost * purchaseRates.findLast(({ lowerBound }) => lowerBound <= cost)!.baseRate),
  ),
];
