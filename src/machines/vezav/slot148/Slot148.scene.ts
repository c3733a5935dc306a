import {
  box,
  clipped,
  container,
  holder,
  type NodeContract,
  picture,
  scene,
  sound,
  states,
} from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { scatterKinds, Slot148Constants } from './Slot148Constants';

const { RANDOM_WILD_ICON_IDS, MULTIPLIERS_WILD_ICON_IDS, SERVER_FAKE_ICONS } = Slot148Constants;

export const slot148Icons = featureIconsScene({
  ids: [
    ...RANDOM_WILD_ICON_IDS,
    ...MULTIPLIERS_WILD_ICON_IDS,
    ...SERVER_FAKE_ICONS,
    ...scatterKinds.map(({ icon }) => icon),
  ],
  states: { transition: 300 },
});

const itemSize = [150, 150] as const;
/** The strip is twice as long as the window that shows it. */
const items = Array.from({ length: 2 * scatterKinds.length }, (_, index): [string, NodeContract] => [
  `wheel_item_${index}`,
  container({
    [`card ${index}`]: picture('tile', { size: [142, 142], at: [4, 4], tint: index % 2 ? 'accent' : 'panel' }),
    [`prize ${index}`]: picture(
      { of: `machine symbol ${scatterKinds[index % scatterKinds.length]!.icon}` },
      { size: [132, 120], at: [9, 15] },
    ),
  }).with({ size: itemSize, at: [itemSize[0] * index, 0] }),
]);

export const slot148Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    linear_wheel: states(['hide', 'show'], {
      stage: box(
        { size: reelsBox.size, at: [0, 0], shownIn: ['show'] },
        {
          shade: picture('tile', { size: reelsBox.size, at: [0, 0], tint: 'night', opacity: 0.9 }),
          rays: turningRays(560),
          words: picture({ words: 'WHEEL OF FREE SPINS' }, { size: [620, 70], at: [65, 26] }),
          strip: clipped(750, 150)
            .containing({
              items: box({ size: [1500, 150], at: [0, 0], overlaps: true }, Object.fromEntries(items)),
              wheel_stop: holder(...itemSize).with({ at: [300, 0] }),
            })
            .with({ at: [0, 123] }),
          marker: outline([166, 166], 'gold', { at: [292, 115] }),
          pointer: thing('red triangle pointed down', 56, { at: [347, 72] }),
        },
      ),
      wheel_tick: sound(),
    }).with(reelsBox),
  },
});
