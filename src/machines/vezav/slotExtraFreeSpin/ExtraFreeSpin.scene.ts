import { scene } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';
import { puzzlePanel } from '../../framework/components/puzzle/Puzzle.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';

export const extraFreeSpinIcons = featureIconsScene();

export const extraFreeSpinScene = scene({
  path: 'slot/scene.object',
  nodes: {
    icons1: overReels,
    anim_icons1: overReels,
    ...infoTooltip('Free spins have far more wilds, and three more scatters prolong them!', {
      about: 'machine emblem',
    }),
    ...puzzlePanel(12),
    ...goodFortune(),
  },
});
