import { scene, text } from '#engine/scene/contract';
import { spinner } from './LoadingSpinner.scene';

export const overlay = scene({
  path: 'Popups/General/sceneOverlay.object',
  max: 5,
  flow: 'column',
  gap: 16,
  nodes: { spinner, message: text('Loading', { size: [600, 32], fontSize: 22 }) },
});
