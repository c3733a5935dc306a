import { holder, scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const holderScene = (name: string, max: number) =>
  scene({
    path: `UnifiedBenefitIcons/CommonIcons{Standard}/${name}.object`,
    root: 'layoutElement',
    max,
    size: [120, 112],
    nodes: { benefitHolder: holder(120, 112) },
  });

export const externalBonusGameIcon = holderScene('externalBonusGame', 4);
export const promotionWheelIcon = holderScene('promotionWheel', 10);

export const collectibleItemIcon = scene({
  path: 'UnifiedBenefitIcons/CollectibleIcons{Standard}/item{VudavEzozod}.object',
  root: 'layoutElement',
  max: 30,
  size: [74, 74],
  nodes: { art: thing('joker', 74) },
});
