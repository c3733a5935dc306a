import { scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bingeBarProgress } from '../../common/progress/bar/BingeBar.scene';

/** The bar of cooking points, with its milestones. */
export const craftingProgressBar = scene({
  path: 'Crafting/MainPage/progressBar.object',
  max: 2,
  size: [700, 110],
  nodes: { ...bingeBarProgress.nodes, emblem: thing('cook', 62, { at: [2, 40] }) },
});
