import { DAY } from '#core/dates';
import { intoMachine } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';

const icon = 'CustomChallengeIndicatorScreen.iconBtn';
const spin = 'SlotFooterView.spinButton';

export default {
  Missions: {
    allDone: {
      way: [
        ...intoMachine,
        spin,
        8000,
        'MissionCompletePopup.okBtn',
        2000,
        spin,
        8000,
        'RewardsPopup.collectBtn',
        'VudavEzozodPotPopup.openBtn',
        'VudavEzozodPotPopup.collectBtn',
        2000,
        icon,
        3000,
      ],
    },
    newWeek: {
      prepare: (player) => player.advanceClock(7 * DAY - (player.now % (7 * DAY)) - 30_000),
      way: [...intoMachine, icon, 25_000, { spins: 1 }, 3000, icon, 3000],
    },
  },
} satisfies FeatureScenes;
