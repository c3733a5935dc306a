import { DAY } from '#core/dates';
import { bundles, coins, grantReward, type Unit, unitsOfBundle } from '#framework/api/rewards/BundlesApi.standin';
import { SkuId } from '#framework/enums/SkuId';
import { WheelType } from '#framework/enums/WheelType';
import { answers, type Player, playerState } from '#standin/answers';
import { keeps } from '#standin/features';
import { wheelSpin } from '../progress/wheel/WheelService.standin';
import { CraftPointsType } from './craftPoints';
import { CraftPointsApi } from './CraftPointsApi';

const ROUND = 7 * DAY;
type Bar = readonly (readonly [position: number, prize: Unit])[];
/** The milestones. A feature that wants other prizes replaces their bundles. */
const bars: Readonly<Record<CraftPointsType, Bar>> = {
  [CraftPointsType.Crafting]: [
    [60, coins(100_000)],
    [120, coins(200_000)],
    [180, coins(400_000)],
  ],
  [CraftPointsType.Palace]: [
    [25, coins(100_000)],
    [60, coins(200_000)],
    [100, wheelSpin(WheelType.Palace)],
  ],
};
const bundleOf = (type: CraftPointsType, index: number) => 23_900 + 10 * type + index;

const craftPoints = playerState(
  'craftPoints',
  (player): Record<CraftPointsType, { balance: number; round: number; end: number }> => {
    const begin = (type: CraftPointsType) => {
      for (const [index, [, prize]] of bars[type].entries()) player.state(bundles)[bundleOf(type, index)] ??= [prize];
      return { balance: 0, round: 1, end: player.now + ROUND };
    };
    return {
      [CraftPointsType.Crafting]: begin(CraftPointsType.Crafting),
      [CraftPointsType.Palace]: begin(CraftPointsType.Palace),
    };
  },
);

const stateOf = (player: Player, type: CraftPointsType) => {
  const { balance, round, end } = player.state(craftPoints)[type];
  return {
    pointType: type,
    balance,
    round,
    remainingTimerMillis: end - player.now,
    milestones: bars[type].map(([position], index) => ({ position, rewardBundle: bundleOf(type, index) })),
  };
};
/** A round ends when its time is over, or when its bar is full. */
function beginRound(player: Player, type: CraftPointsType) {
  const state = player.state(craftPoints)[type];
  Object.assign(state, { balance: 0, round: state.round + 1, end: player.now + ROUND });
}
function renew(player: Player, type: CraftPointsType) {
  if (player.state(craftPoints)[type].end > player.now) return;
  beginRound(player, type);
  player.push('CraftPoints.Init', stateOf(player, type));
}

/** Brings the bar near a milestone, for the "Show" of a feature. It pays nothing. */
export function setCraftPoints(player: Player, type: CraftPointsType, balance: number) {
  player.state(craftPoints)[type].balance = balance;
}

/** Adds points, pays the milestones that they reach, and tells of both. What exceeds a full bar counts for the next. */
export function earnCraftPoints(player: Player, type: CraftPointsType, points: number) {
  renew(player, type);
  const state = player.state(craftPoints)[type];
  const target = bars[type].at(-1)![0];
  for (let left = points; left > 0;) {
    const from = state.balance;
    state.balance = Math.min(target, from + left);
    left -= state.balance - from;
    const rewards = bars[type].flatMap(([position], index) =>
      position > from && position <= state.balance
        ? unitsOfBundle(player, bundleOf(type, index)).map((unit) => grantReward(player, unit))
        : [],
    );
    if (state.balance === target) beginRound(player, type);
    player.push('CraftPoints.Reward', { ...stateOf(player, type), from, rewards });
  }
}

export default [
  answers(CraftPointsApi, {
    getCraftPointsUserStateAsync: ({ type }, player) => {
      const asked = CraftPointsType[type as keyof typeof CraftPointsType];
      renew(player, asked);
      return stateOf(player, asked);
    },
  }),
  keeps(SkuId.CraftPoints, (player, { amount = 0 }) => {
    earnCraftPoints(player, CraftPointsType.Crafting, amount);
    return amount;
  }),
];
