import { DAY } from '#core/dates';
import type { Step } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { missionMap } from './missionMap.standin';

const progress = { spins: 1e6, wins: 1e6, bets: 1e6 };
const intoStation: readonly Step[] = [
  { press: 'LobbySlotIconBase.iconBtn', withText: 'Thunder Wilds' },
  { stage: 'SlotStage' },
  'ZuviZezoravavWidget.widgetBtn',
];

export default {
  'Mission map': {
    choice: {
      prepare: (player: Player) =>
        void Object.assign(player.state(missionMap), {
          difficulty: undefined,
          stations: [1, 2, 3].map(() => ({ status: 'PREVIEW', progress: {} })),
        }),
      way: ['TeamRaceTabButton.tabBtn', 3000],
    },
    lastStation: {
      prepare: (player: Player) => {
        const statuses = ['COMPLETED', 'COMPLETED', 'REWARDED'] as const;
        player.state(missionMap).stations = statuses.map((status) => ({ status, progress }));
      },
      way: [
        ...intoStation,
        'ZuviZezoravavProgressionPanel.openFeatureBtn',
        'ZuviZezoravavMissionCompleted.collectBtn',
        5000,
      ],
    },
    /** A reward still waits at the last station. */
    timeOver: {
      prepare: (player: Player) => {
        const statuses = ['COMPLETED', 'COMPLETED', 'REWARDED'] as const;
        const stations = statuses.map((status) => ({ status, progress }));
        Object.assign(player.state(missionMap), { stations, startedAt: player.now - 7 * DAY + 20_000 });
      },
      way: ['TeamRaceTabButton.tabBtn', 20_000, 'ZuviZezoravavMissionCompleted.collectBtn', 5000],
    },
    booster: {
      way: [
        ...intoStation,
        'ZuviZezoravavProgressionPanel.boosterBtn',
        'ZuviZezoravavBoosterPage.buyBtn',
        'PurchaseSuccessfulPopup.collectBtn',
        4000,
      ],
    },
  },
} satisfies FeatureScenes;
