import type { Player } from '#standin/Player';
import type { StandInServer } from '#standin/StandInServer';
import type { FeatureScenes } from '#test/features/scenes';

const open = ['VipCenterTabButton.tabBtn', { see: 'VipCenterIdomooItem' }] as const;
const failsToLoad = (player: Player) => (player.world as StandInServer).faults.add({ kind: 'error', path: 'year.mp4' });

export default {
  'Personal video': {
    toTheEnd: {
      way: [...open, 12_000, 'VipCenterIdomooItem.replayBtn', 12_000, 'VipCenterIdomooItem.replayBtn', 1000],
    },
    leftInTheMiddle: {
      way: [
        ...open,
        'VipCenterIdomooItem.playCheckBox',
        2000,
        'VipCenterIdomooItem.playCheckBox',
        'VipCenterIdomooItem.soundCheckBox',
        'VipCenterMainScreen.arrowDownBtn',
        'VipCenterMainScreen.arrowUpBtn',
        'VipCenterMainScreen.closeBtn',
        2000,
        ...open,
        2000,
      ],
    },
    notLoaded: { prepare: failsToLoad, way: [...open, 3000, 'VipCenterMainScreen.closeBtn', ...open, 3000] },
  },
} satisfies FeatureScenes;
