import { scene, touchArea } from '#engine/scene/contract';

export const whySlider = scene({
  path: 'Popups/General/sceneWhySlider.object',
  nodes: { WhySlider: touchArea(420, 160).with({ look: 'panel', label: 'Why?' }) },
});
