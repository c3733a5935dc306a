import { DAY } from '#core/dates';
import { skipCards } from '#framework/api/challenges/SkipCardApi.standin';
import { intoMachine, type Step } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { infinityGames } from './data/infinityGames';
import { infinityGameOf } from './infinity.standin';

const toBoard: readonly Step[] = [...intoMachine, 'InfinityWidget.widgetBtn', 'InfinityWidgetToaster.playBtn'];
const roll = 'BoardGameTopPanel.rollBtn';
const spin = 'InfinityChallengeTopPanel.spinBtn';
const collect = 'RewardsPopup.collectBtn';

/** Stands on the spot, and moves on by these throws. */
const begin =
  (game: 0 | 1, state: object, ...throws: number[][]) =>
  (player: Player) => {
    Object.assign(infinityGameOf(player, infinityGames[game].gameText).state, { hits: 0 }, state);
    // "Show" has laid out two moves.
    player.takeNextOutcome('infinity');
    player.takeNextOutcome('infinity');
    player.setNextOutcome('infinity', ...throws);
  };

export default {
  'Infinity board': {
    rewards: {
      prepare: begin(0, { spotId: 0 }, [1, 1], [2, 1], [1, 2], [2, 2]),
      way: [...toBoard, roll, 3000, collect, roll, 3000, collect, roll, 3000, collect, roll, 3000, collect],
    },
    guardian: {
      prepare: begin(0, { spotId: 0 }, [1, 2], [2, 2], [2, 2], [1, 2]),
      way: [...toBoard, roll, 6000, roll, 6000, roll, 6000, collect, 3000, roll, 4000, collect],
    },
    largeMission: {
      prepare: (player) => {
        begin(0, { spotId: 11 }, [1, 1], [1, 1])(player);
        Object.assign(player.state(skipCards), { boughtCardCount: 0, rewardedCardCount: 0 });
      },
      way: [
        ...toBoard,
        roll,
        5000,
        'MissionPopup.skipBtn',
        'SkipCardPurchasePopup.buyBtns[1]',
        'PurchaseSuccessfulPopup.collectBtn',
        collect,
        3000,
      ],
    },
    missionPlayed: {
      prepare: begin(0, { spotId: 2 }, [1, 1], [1, 2]),
      way: [
        ...toBoard,
        roll,
        5000,
        'MissionPopup.playBtn',
        2000,
        { spins: 29 },
        3000,
        { spins: 1 },
        8000,
        'InfinityWidget.widgetBtn',
        'InfinityWidgetToaster.playBtn',
        roll,
        5000,
      ],
    },
    lastBoard: {
      prepare: begin(0, { spotId: 14, board: 2, hits: 5 }, [2, 3]),
      way: [...toBoard, roll, { see: 'BoardCompletePopup' }, 'BoardCompletePopup.collectBtn', 4000],
    },
    timeOver: {
      prepare: (player) => player.advanceClock(28 * DAY - (player.now % (28 * DAY)) - 45_000),
      way: [...toBoard, 45_000],
    },
  },
  'Infinity wheel': {
    rewards: {
      prepare: begin(1, { spotId: 0 }, [1], [1], [3]),
      way: [...toBoard, spin, 6000, collect, spin, 6000, collect, spin, 6000, collect],
    },
    lastBoard: {
      prepare: begin(1, { spotId: 14, board: 2 }, [5]),
      way: [...toBoard, spin, { see: 'BoardCompletePopup' }, 'BoardCompletePopup.collectBtn', 4000],
    },
  },
} satisfies FeatureScenes;
