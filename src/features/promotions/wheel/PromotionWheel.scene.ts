import { label, row, scene, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { prizeWheelNodes } from '../../common/progress/wheel/PrizeWheel.scene';

export const promotionWheel = scene({
  path: 'PromotionWheel/Wheel/scene.object',
  root: 'popup',
  title: 'Winners Wheel',
  nodes: {
    ...prizeWheelNodes,
    goldiesBooster: states(['Off', 'On'], {
      mark: row(
        { look: 'pill', tint: 'accent', size: [210, 34], gap: 4, padding: 0, shownIn: ['On'] },
        { star: thing('glowing star', 26), words: label('Stars count double', { size: [160, 22], fontSize: 15 }) },
      ),
    }).with({ size: [210, 34], flow: 'stack', pin: 'topRight', at: [24, 40] }),
  },
});
