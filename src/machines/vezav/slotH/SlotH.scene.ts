import { row, scene, series, text, timed } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slotHIcons = featureIconsScene({ ids: [231] });

const factor = text('×2', {
  size: [140, 90],
  pin: 'center',
  fontSize: 76,
  color: 'gold',
  motion: 'springIn',
  movesIn: ['show'],
  shownIn: ['show'],
});

export const slotHScene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelFactors: row(
      { ...reelsBox, gap: 0, padding: 0 },
      {
        multipliers: series(
          'multiplier_{0}',
          5,
          timed({ default: 0, show: 500 }, { nodes: { factor } }).with({ size: [150, 396], overlaps: true }),
        ),
      },
    ),
  },
});
