import { button, scene, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { bingeBarProgress } from '../../common/progress/bar/BingeBar.scene';

/** The bar of cooking points, with its milestones. The booster stands in the place of the hat. */
export const craftingProgressBar = scene({
  path: 'Crafting/MainPage/progressBar.object',
  max: 2,
  size: [700, 110],
  nodes: {
    ...bingeBarProgress.nodes,
    emblem: thing('cook', 62, { at: [2, 40] }),
    boosterStates: timed(
      { Off: 0, On: 300 },
      {
        nodes: {
          buttonInfoDoublePoints: button()
            .with({ size: [70, 70], at: [0, 0], look: 'none', label: '', padding: 0 })
            .containing({ double: thing('cook: x2', 70, { pin: 'center', motion: 'pulse' }) }),
        },
      },
    ).with({ size: [70, 70], at: [-2, 36], look: 'none', overlaps: true }),
    infoDoublePointsTooltipHolder: bare(250, 56, { at: [74, 100], overlaps: true }),
  },
});
