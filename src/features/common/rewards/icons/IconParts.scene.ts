import { holder, label, scene, states } from '#engine/scene/contract';

const holderScene = (name: string, max: number) =>
  scene({
    path: `UnifiedBenefitIcons/CommonIcons{Standard}/${name}.object`,
    root: 'layoutElement',
    max,
    size: [120, 112],
    nodes: { benefitHolder: holder(120, 112) },
  });

export const externalBonusGameIcon = holderScene('externalBonusGame', 4);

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
