import { freeSpinsScene } from '../../framework/components/popups/Features.scene';

export const slot141FreeSpinsScene = freeSpinsScene(
  'slot/popups/freespins/scene.object',
  [],
  ['walking_wild', 'four_slors'],
);
