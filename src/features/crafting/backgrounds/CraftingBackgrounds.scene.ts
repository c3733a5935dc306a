import { picture, scene, timed } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

/** As wide as the widest screen, so that the picture never ends before the page does. */
const pictureHolder = bare(1400, 640, { pin: 'center', overlaps: true });

const background = (path: string) =>
  scene({ path, size: [1136, 640], grows: 1, nodes: { backgroundHolder: pictureHolder } });

export const craftingInsideTruckBackground = { ...background('Crafting/CraftPage/background.object'), max: 2 };
export const craftingStorageBackground = background('Crafting/StoragePage/background.object');
export const craftingStoreBackground = background('Crafting/StorePage/background.object');
export const craftingMainBackground = scene({
  path: 'Crafting/MainPage/background.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    backgroundHolder: pictureHolder,
    /** While the booster runs, what it doubles stands out. */
    dimmerStates: timed(
      { Off: 0, ShowDimmer: 300, OutroDimmer: 300 },
      { nodes: { dimmer: picture('dim', { size: ['fill', 640], opacity: 0.5, shownIn: ['ShowDimmer'] }) } },
    ).with({ size: ['fill', 640], at: [0, 0] }),
  },
});
