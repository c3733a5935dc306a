import { scene } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const petStoreIcon = scene({
  path: 'PetCommon/WashMeIndicator/PetStoreIcon.object',
  size: [84, 84],
  nodes: { hat: thing('top hat', 76) },
});

export const petAccessoryBigIcon = scene({
  path: 'BenefitIcons/Icons/PetAccessory{1}Big.object',
  args: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
  max: 12,
  size: [84, 84],
  nodes: { accessory: thing('top hat', 76) },
});
