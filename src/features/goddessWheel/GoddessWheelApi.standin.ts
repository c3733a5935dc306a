import { DAY } from '#core/dates';
import { bundles, coins, grantReward, type Unit } from '#framework/api/rewards/BundlesApi.standin';
import { SkuId } from '#framework/enums/SkuId';
import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { noteUse, playable } from '#standin/features';
import { GoddessWheelApi } from './GoddessWheelApi';

const boost = (multiplier: number) => (hours: number) => ({
  skuId: SkuId.XpMultiplier,
  skuData: { multiplier, durationInMins: 60 * hours },
});
const groups: Record<string, readonly Unit[]> = {
  COINS: [25_000, 50_000, 75_000, 100_000, 150_000, 250_000].map(coins),
  DOUBLE_XP: [1, 2, 4, 6].map(boost(2)),
  TRIPLE_XP: [1, 2, 3].map(boost(3)),
  QUAD_XP: [0.5, 1].map(boost(4)),
};
const ring = ['COINS', 'DOUBLE_XP', 'COINS', 'TRIPLE_XP', 'COINS', 'QUAD_XP'];
const outerWedges = [...ring, ...ring].map((groupType, index) => ({ id: index + 1, groupType }));
const firstBundleId = 760_000;
const prizes = Object.entries(groups).flatMap(([groupType, units]) => units.map((unit) => ({ groupType, unit })));
const innerWedges = prizes.map(({ groupType }, index) => ({
  id: index + 1,
  groupType,
  bundleId: firstBundleId + index,
}));

export const wheel = playerState('goddessWheel', () => ({ readyAt: 0 }));
const drawOf = <T>(player: Player, items: readonly T[]) => items[player.random.next(items.length)]!;

export default [
  answers(GoddessWheelApi, {
    getStatusAsync: (_fields, player) => ({ timeToNextSpin: Math.max(0, player.state(wheel).readyAt - player.now) }),
    getWheelConfigurationAsync: (_fields, player) => {
      noteUse(player, 'Goddess wheel');
      for (const [index, { unit }] of prizes.entries()) player.state(bundles)[firstBundleId + index] = [unit];
      return { outerWedges, innerWedges };
    },
    snipAsync: (_fields, player) => {
      if (player.state(wheel).readyAt > player.now) refuse(ErrorCodes.CONFLICT, 'the wheel was spun today');
      player.state(wheel).readyAt = player.now + DAY;
      const next = player.takeNextOutcome<number>('goddessWheel');
      const outer = outerWedges.find(({ id }) => id === next) ?? drawOf(player, outerWedges);
      const inner = drawOf(
        player,
        innerWedges.filter(({ groupType }) => groupType === outer.groupType),
      );
      const rewards = [grantReward(player, prizes[inner.id - 1]!.unit)];
      return { outerWedgeId: outer.id, innerWedgeId: inner.id, rewards };
    },
  }),
  playable({
    name: 'Goddess wheel',
    level: 11,
    introduction: {
      of: 'ferris wheel',
      title: 'A new wheel!',
      text: 'One free spin a day, for coins and faster levels. It waits in the middle at the bottom of the lobby.',
      button: 'OK',
      carouselItem: 'BoostWheel',
    },
    where: 'The last item of the carousel in the middle of the bottom panel. One spin a day is free.',
    way: [
      'CenterCarousel.previousBtn',
      'BoostWheelCarousel.collectBtn',
      'GoddessWheel.spinBtn',
      'GoddessWheel.collectBtn',
    ],
    switches: [],
    show: (player) => {
      player.state(wheel).readyAt = 0;
      player.setNextOutcome('goddessWheel', 3);
    },
  }),
];
