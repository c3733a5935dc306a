import { DAY, HOUR, SECOND } from '#core/dates';
import type { Player } from '#standin/Player';
import type { FeatureScenes, SceneStep } from '#test/features/scenes';
import { legionState } from './vurevid.standin';

const openPage = [
  'VurevidMissionStartedPopup.okBtn',
  'VurevidTabButton.tabBtn',
  'VurevidTutorialPopup.closeBtn',
] as const;
const score = (points: number) => (player: Player) => void (player.state(legionState).score = points);
const claim = (index: number) =>
  [{ press: 'VurevidMilestone.claimBtn', index }, 'VurevidRewardPopup.collectBtn', 2500] as const;

export default {
  'Race of teams': {
    /** The player has scored too little for a share. */
    endsWithoutPrize: {
      way: [
        'Vurevid2FinalRaceResultsPopup.okBtn',
        'VurevidRewardPopup.collectBtn',
        ...Array<SceneStep>(7).fill('Vurevid2Walkthrough.nextBtn'),
        score(4),
        (player) => player.advanceClock(18 * HOUR + SECOND),
        { spins: 1 },
        3000,
        'Vurevid2FinalRaceResultsPopup.okBtn',
        5000,
      ],
    },
  },
  'Team race': {
    allTreasures: {
      way: [...openPage, score(1000), { spins: 1 }, 2000, ...claim(0), ...claim(1), ...claim(2), ...claim(3), 3000],
    },
    runEnds: {
      way: [...openPage, { spins: 1 }, 2000, (player) => player.advanceClock(DAY), { spins: 1 }, 8000],
    },
  },
} satisfies FeatureScenes;
