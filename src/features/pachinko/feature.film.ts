import type { Step } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';

const toBoard: readonly Step[] = [
  { press: 'FaceLiftGroup.bannerBtn', withText: 'Treasure Pearl' },
  { see: 'PachinkoGameScene' },
  'PachinkoGameScene.dropBtn',
];
const drop =
  (tubeId: number, hasJackpot = false) =>
  (player: Player) => {
    player.setNextOutcome('pachinko', tubeId);
    player.setNextOutcome('pachinkoJackpot', hasJackpot);
  };
const again = ['PachinkoSummaryScreen.replayBtn', 'PurchaseSuccessfulPopup.collectBtn', 4000] as const;

export default {
  'Treasure Pearl': {
    goodsAndJackpot: {
      way: [
        ...toBoard,
        drop(3),
        ...again,
        'PachinkoGameScene.dropBtn',
        drop(8),
        'PachinkoSummaryScreen.replayBtn',
        'PurchaseSuccessfulPopup.collectBtn',
        4000,
        'VudavEzozodPotPopup.closeBtn',
        'PachinkoGameScene.dropBtn',
        drop(0, true),
        ...again,
        'CraftingBoxPopup.closeBtn',
        'PachinkoGameScene.dropBtn',
        'PachinkoSummaryScreen.claimBtn',
        6000,
      ],
    },
  },
} satisfies FeatureScenes;
