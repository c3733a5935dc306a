import { DAY } from '#core/dates';
import { comeNearMilestone } from '#framework/api/seasonMap/DozaZovavApi.standin';
import { intoMachine } from '#standin/features';
import type { FeatureScenes, SceneStep } from '#test/features/scenes';

const later = 'MachineUnlockedPopup.laterBtn';

export default {
  'Season map': {
    timeOver: {
      prepare: (player) => player.advanceClock(28 * DAY - (player.now % (28 * DAY)) - 30_000),
      way: [
        'DozaZovavLobbyButton.mapBtn',
        ...Array<SceneStep>(4).fill('DozaZovavMapWalkthrough.nextBtn'),
        'DozaZovavLobbyButton.mapBtn',
        25_000,
      ],
    },
    /** The third one also holds a chest. */
    threeMilestones: {
      way: [
        ...intoMachine,
        { spins: 1 },
        5000,
        later,
        comeNearMilestone,
        { spins: 1 },
        5000,
        later,
        comeNearMilestone,
        { spins: 1 },
        8000,
      ],
    },
  },
} satisfies FeatureScenes;
