import { DAY, SECOND } from '#core/dates';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { superBonusDice } from './SuperBonusApi.standin';

/** The next spin ends at these wedges, and rolls the dice if the outer one has some. */
const next = (score: number, outer: number, inner: number, rolled: number) => (player: Player) => {
  Object.assign(player.state(superBonusDice), { score, endsAt: score && player.now + 2 * DAY });
  player.takeNextOutcome('superBonus');
  player.setNextOutcome('superBonus', [outer, inner, rolled]);
};
const spin = ['LobbyBonusCarousel.collectBtn', 'SuperBonusScreen.playBtn', 'SuperBonusScreen.collectBtn'] as const;

export default {
  'Super bonus': {
    overTheTarget: {
      prepare: next(13, 5, 1, 6),
      way: [...spin, 'SuperBonusScreen.rollBtn', 'SuperBonusScreen.jackpotCollectBustedBtn', 2000],
    },
    /** The dice lie there while their time ends. */
    timeOver: {
      prepare: (player) => {
        next(8, 5, 5, 3)(player);
        player.state(superBonusDice).endsAt = player.now + 25 * SECOND;
      },
      way: [
        'LobbyBonusCarousel.collectBtn',
        25_000,
        'SuperBonusDiceExpirationPopup.okBtn',
        'SuperBonusScreen.playBtn',
        'SuperBonusScreen.collectBtn',
        'SuperBonusScreen.rollBtn',
        4000,
      ],
    },
    firstRoll: { prepare: next(0, 1, 5, 3), way: [...spin, 'SuperBonusScreen.rollBtn', 3000] },
    withoutDice: {
      prepare: next(5, 4, 3, 1),
      way: [
        ...spin,
        'SuperBonusScreen.spinForBtn',
        'GoldenWheelWalkthroughPopup.okBtn',
        'SuperBonusScreen.playBtn',
        'SuperBonusScreen.collectBtn',
        3000,
      ],
    },
  },
} satisfies FeatureScenes;
