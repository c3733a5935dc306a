import { box, picture, scene, series, sound, sparks, states, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot144Icons = featureIconsScene({ ids: [1441, 1541] });

/** The icon that breaks the tile below it. */
export const hammerIcon = 10;
export const tileCount = 20;
const cell = [reelsBox.size[0] / 5, reelsBox.size[1] / 4] as const;
const chocolate = { of: 'wood' } as const;

const tile = timed(
  { whole: 0, crack: 250, break: 450, broken: 0 },
  {
    nodes: {
      ground: picture('tile', { size: [144, 93], pin: 'center', tint: 'gold', opacity: 0.3 }),
      slab: box(
        { size: [146, 95], pin: 'center', shownIn: ['whole', 'crack'], motion: 'shake', movesIn: ['crack'] },
        {
          edge: picture('tile', { size: [146, 95], at: [0, 0], tint: chocolate }),
          shade: picture('tile', { size: [146, 95], at: [0, 0], tint: 'black', opacity: 0.5 }),
          top: picture('tile', { size: [122, 71], at: [12, 10], tint: 'black', opacity: 0.45 }),
        },
      ),
      crumbs: sparks({ size: cell, at: [0, 0], shownIn: ['break'] }),
    },
  },
).with({ size: cell, briefly: ['break'] });

const { progress_panel } = progressPanel(hammerIcon);

export const slot144Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelBacks: box(
      { ...reelsBox, flow: 'stack', padding: 0 },
      {
        backs: picture({ of: 'machine reels' }, { size: reelsBox.size, at: [0, 0] }),
        tiles_holder: states(['show', 'hide'], {
          floor: box(
            { size: reelsBox.size, at: [0, 0], flow: 'row', columns: 5, gap: 0, padding: 0 },
            { tiles: series('tile_{0}', tileCount, tile) },
          ),
        }).with({ size: reelsBox.size, at: [0, 0] }),
      },
    ),
    progress_panel: progress_panel!,
    flyObjects: series(
      'fly_{0}',
      tileCount,
      states(['hide', 'show'], { piece: thing('chocolate bar', 72, { at: [0, 0] }) }).with({
        size: [72, 72],
        at: [0, 0],
      }),
    ),
    freespin_panel: freeSpinsPanel('freespin_count'),
  },
});

export const slot144Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { break_sound: sound(), fly_sound: sound(), level_sound: sound() },
});
