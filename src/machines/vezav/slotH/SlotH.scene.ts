import { box, row, scene, series, text, timed } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slotHIcons = featureIconsScene({ ids: [231] });

const plate = box(
  { look: 'pill', size: [116, 66], at: [17, 14], padding: 0, shownIn: ['show'], motion: 'springIn' },
  { factor: text('x2', { size: [104, 60], fontSize: 52, color: 'gold', pin: 'center' }) },
);

export const slotHScene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelFactors: row(
      { ...reelsBox, gap: 0, padding: 0 },
      {
        multipliers: series(
          'multiplier_{0}',
          5,
          timed({ default: 0, show: 500 }, { nodes: { plate } }).with({ size: [150, 396], overlaps: true }),
        ),
      },
    ),
  },
});
