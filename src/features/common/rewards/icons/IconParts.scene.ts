import { holder, label, scene, states } from '#engine/scene/contract';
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

const plus = label('+', { size: [22, 40], fontSize: 30, color: 'gold' });
const iconPlace = states(['Show', 'Hide']).with({ size: [75, 70] });

export const craftingCoinPlus = scene({
  path: 'Crafting/{MultiCraftReadyPopUp}/coin.object',
  root: 'layoutElement',
  max: 50,
  size: [22, 40],
  nodes: { plusStates: states(['Show', 'Hide'], { plus }) },
});
export const cookingPoint = scene({
  path: 'Crafting/{CompletedCraftPopup}/cookingPoint.object',
  root: 'layoutElement',
  max: 50,
  size: [75, 70],
  nodes: { cookingPointHolder: iconPlace },
});
export const petBenefit = scene({
  path: 'Crafting/{MultiCraftReadyPopUp}/petBenefit.object',
  root: 'layoutElement',
  max: 50,
  size: [75, 70],
  nodes: { petBenefitHolder: iconPlace },
});
export const cartavelStrikePlus = scene({
  path: 'CartavelStrike/{Map}/plus.object',
  root: 'layoutElement',
  max: 8,
  size: [22, 40],
  nodes: { plus },
});
