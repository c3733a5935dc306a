import { QlmStatusType } from '#framework/enums/QlmStatusType';
import { playerState } from '#standin/answers';
import { onLevelUp, onPurchase } from '#standin/features';
import type { Player } from '#standin/Player';

export const loyalty = playerState('loyalty', () => ({ points: 0, isWelcomeDue: false }));

/** The status points at which each status begins, from Bronze on. */
export const statusThresholds = [0, 150, 500, 1500, 4000, 10_000, 25_000];

export const loyaltyStatusOf = (player: Player): QlmStatusType =>
  QlmStatusType.Bronze + statusThresholds.findLastIndex((least) => player.state(loyalty).points >= least);

const earn = (points: number) => (player: Player) => {
  player.state(loyalty).points += points;
};

export default [onLevelUp(earn(5)), onPurchase(earn(25))];
