import { box, container, label, picture, series, sound, sprite, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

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
