import { box, container, holder, label, picture, series, sound, sprite, states, text } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { thing } from '#engine/scene/pieces';

export const pathSize = [540, 262] as const;
const tileSize = [104, 78] as const;
const tilesCount = 20;
const tile = (state: string, tint: Looks['tint']) =>
  picture('tile', { size: tileSize, pin: 'center', tint, shownIn: [state] });

/** The nodes of a winding path of up to twenty tiles with a figure on it, for a `BoardPath`. */
export const pathNodes = (lookingRight: string, lookingLeft: string, ground: Looks['tint'] = 'line') =>
  ({
    tiles: series(
      'tile_{0}',
      tilesCount,
      states(['Plain', 'Prize', 'Goal'], {
        plain: tile('Plain', ground),
        prize: tile('Prize', 'accent'),
        goal: tile('Goal', 'gold'),
      }).with({ size: tileSize, at: [0, 0], flow: 'stack', overlaps: true }),
    ),
    prizes: series('prize_{0}', tilesCount, holder(88, 66).with({ look: 'none', at: [0, 0], overlaps: true })),
    figure: states(['Right', 'Left'], {
      right: thing(lookingRight, 62, { pin: 'center', shownIn: ['Right'] }),
      left: thing(lookingLeft, 62, { pin: 'center', shownIn: ['Left'] }),
    }).with({ size: [62, 62], at: [0, 0], flow: 'stack', overlaps: true }),
  }) as const;

const side = 200;
const wedgesCount = 6;

/** The nodes of a wheel of six wedges with numbers, for a `StepWheel`. */
export const stepWheelNodes = {
  stepWheel: box(
    { size: [side, side + 12] },
    {
      wheelTransform: container({
        face: picture({ of: `machine wheel ${wedgesCount}` }, { size: [side, side], at: [0, 0] }),
        wedgeTexts: series('wedgeText_{0}', wedgesCount, text('6', { size: [50, 36], at: [0, 0], fontSize: 30 })),
        wedgeShields: series(
          'wedgeShield_{0}',
          wedgesCount,
          sprite({ of: 'shield' }, { size: [24, 24], at: [0, 0], overlaps: true }),
        ),
      }).with({ size: [side, side], at: [0, 12] }),
      hub: picture({ of: 'yellow circle' }, { size: [44, 44], pin: 'center', at: [0, 6] }),
      pointer: thing('round pushpin', 36, { pin: 'top', at: [0, -6] }),
      wheelStock: states(['Mounted', 'None'], {
        plate: picture('tile', { tint: 'night', size: [170, 50], pin: 'center', shownIn: ['None'] }),
        words: label('No wheels left', { fontSize: 20, size: [160, 28], pin: 'center', shownIn: ['None'] }),
      }).with({ size: [170, 50], pin: 'center', at: [0, 6], flow: 'stack', overlaps: true }),
    },
  ),
  tickSound: sound(),
} as const;
