import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';

const toBonus = [
  'CenterCarousel.previousBtn',
  'CenterCarousel.previousBtn',
  'CenterCarousel.previousBtn',
  'TtbCarousel.collectBtn',
] as const;
const events =
  (...ids: number[]) =>
  (player: Player) => {
    player.takeNextOutcome('timeTravel');
    player.setNextOutcome('timeTravel', ...ids);
  };

export default {
  'Time travel': {
    /** The player has the event of the first spin already, and the second one makes three days of a kind. */
    boughtSpins: {
      prepare: events(5, 6, 7),
      way: [
        ...toBonus,
        'TtbBonus.spinBtn',
        'TtbBonus.respinBtn',
        'TtbBonus.spinBtn',
        4000,
        'TtbHistory.fillBtn[2]',
        'TtbBonus.spinBtn',
        5000,
      ],
    },
  },
} satisfies FeatureScenes;
