import { comeNearMilestone } from '#framework/api/seasonMap/DozaZovavApi.standin';
import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';

const later = 'MachineUnlockedPopup.laterBtn';

export default {
  'Season map': {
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
