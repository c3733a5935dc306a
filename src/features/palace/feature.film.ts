import { MINUTE } from '#core/dates';
import { promoteBonus } from '#framework/api/bonus/AccumulativeBonusApi.standin';
import { boosters } from '#framework/api/boosters/BoosterIndicatorApi.standin';
import { intoMachine } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { CraftPointsType } from '../common/crafting/craftPoints';
import { setCraftPoints } from '../common/crafting/CraftPointsApi.standin';
import { palaceState } from './palace.standin';
import { palaceRooms } from './palaceSeason.standin';

const enter = 'PalaceTabButton.tabBtn';
const build = 'PalaceBuildButton.buildBtn';
const star = 'PalaceUpgradeItemView.starBtn';
const leave = 'PalaceMainScene.closeBtn';

const fillWheel = (player: Player) => setCraftPoints(player, CraftPointsType.Palace, 95);
const findItem = [(player: Player) => player.setNextOutcome('palace item', true), { spins: 1 }, 3000] as const;
const putUp = ['PalaceSpecialItemPopup.putUpBtn', 4000] as const;
const winAtWheel = [fillWheel, { press: star, index: 0 }, 'PalaceWheel.spinBtn', 8000] as const;

export default {
  'Palace wheel': {
    prizes: {
      prepare: (player) => player.setNextOutcome('wheel', 1, 2, 4),
      way: [enter, build, ...winAtWheel, ...winAtWheel, ...winAtWheel, leave],
    },
  },
  'Palace bonus rounds': {
    lastItem: {
      prepare: (player) => {
        const all = palaceRooms.flatMap(({ items }) => items);
        Object.assign(player.state(palaceState), { built: all.slice(0, -1).map(({ id }) => id), stars: 20 });
      },
      way: [enter, build, star, 'RewardsPopup.collectBtn', 6000],
    },
    regularToDesign: {
      prepare: (player) => {
        const all = palaceRooms.filter(({ chapter }) => chapter.type === 'REGULAR').flatMap(({ items }) => items);
        Object.assign(player.state(palaceState), { built: all.slice(0, -1).map(({ id }) => id), stars: 20 });
      },
      way: [enter, build, star, 'RewardsPopup.collectBtn', 6000, star, 4000, star, 4000],
    },
  },
  'Palace find': {
    threeTimes: {
      way: [
        ...intoMachine,
        { see: 'PalaceWidget' },
        ...findItem,
        ...findItem,
        ...findItem,
        'PalaceToasterEnterButton.enterBtn',
        ...putUp,
        ...putUp,
        ...putUp,
        'RewardsPopup.collectBtn',
        3000,
        leave,
      ],
    },
  },
  'Palace stars': {
    booster: {
      way: [
        enter,
        'PalaceGoldiesIndication.goldyPPBtn',
        'PalaceGoldiesPage.buyBtns[1]',
        'PurchaseSuccessfulPopup.collectBtn',
        3000,
        build,
        star,
        4000,
        leave,
        ...intoMachine,
        { spins: 1 },
        4000,
      ],
    },
  },
  Palace: {
    boostersEnd: {
      prepare: (player) => {
        const endsAt = player.now + 15_000;
        const all = ['PalaceStars', 'PalaceLeaves'].map((featureId) => ({ featureId, value: 2, endsAt }));
        player.state(boosters).push(...all);
      },
      way: [enter, 4000, build, 15_000],
    },
    seasonEnds: {
      prepare: (player) => {
        const [first] = palaceRooms;
        const built = first!.items.map(({ id }) => id);
        Object.assign(player.state(palaceState), { built, end: player.now + 20_000 });
      },
      way: [enter, 22_000, enter, 5000],
    },
  },
  'Palace time bonus': {
    mega: {
      prepare: (player) => promoteBonus(player, 'MegaBonus', 3, 10 * MINUTE),
      way: [enter, 8000, 'PalaceTimeBonusPanel.claimBtn', 4000],
    },
  },
} satisfies FeatureScenes;
