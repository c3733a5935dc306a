import { picture, scene, timed } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slotAIcons = featureIconsScene();

const cloud = (x: number, y: number, side: number) =>
  picture(
    { of: 'cloud with rain' },
    { size: [side, side], at: [x, y], motion: ['springIn', 'float'], shownIn: ['rain'] },
  );

export const slotAScene = scene({
  path: 'slot/scene.object',
  nodes: {
    rain: timed(
      { default: 0, rain: 1400 },
      {
        nodes: { left: cloud(40, -30, 170), middle: cloud(270, -60, 210), right: cloud(530, -30, 170) },
      },
    ).with({ ...reelsBox, overlaps: true, briefly: ['rain'] }),
  },
});
