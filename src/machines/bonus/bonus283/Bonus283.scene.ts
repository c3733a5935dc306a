import { type NodeContracts, picture, sound, sparks, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';

const gems = ['gem stone', 'large blue diamond', 'large orange diamond', 'star', 'crown'];

/** The gem of a pointer tells the level. */
const diamond = (place: number) =>
  states(
    gems.map((_, level) => `state_${level}`),
    Object.fromEntries(
      gems.map((of, level) => [`gem ${place} ${level}`, thing(of, 52, { pin: 'center', shownIn: [`state_${level}`] })]),
    ),
  ).with({ size: [52, 52], pin: 'center' });
const pointer = <const N extends NodeContracts>(place: number, at: [number, number], nodes: N) =>
  timed(
    { rest: 0, anticipation: 0, win: 1000 },
    {
      nodes: {
        [`halo ${place}`]: picture('glow', {
          size: [120, 120],
          tint: 'gold',
          pin: 'center',
          shownIn: ['anticipation', 'win'],
          motion: 'pulse',
        }),
        [`stars ${place}`]: sparks({ size: [90, 90], pin: 'center', shownIn: ['win'] }),
        ...nodes,
      } as N,
    },
  ).with({ size: [52, 52], pin: 'center', at, shownIn: ['pointers_1', 'pointers_2', 'pointers_3'].slice(place) });

export const bonus283Scene = bonusBoard('SlotBonuses/Bonus{283}/bonusGame.object', 'DIAMOND WHEEL', 'accent', {
  ...wheelField('ring'),
  // The pointers stand a third of a turn apart.
  pointers: states(['pointers_1', 'pointers_2', 'pointers_3'], {
    pointer_0: pointer(0, [0, -186], { diamond_0: diamond(0) }),
    pointer_1: pointer(1, [-168, 105], { diamond_1: diamond(1) }),
    pointer_2: pointer(2, [168, 105], { diamond_2: diamond(2) }),
  }).with({ size: [420, 420], pin: 'center' }),
  background_sound: sound(),
  levelText: text('LEVEL 1', { size: [150, 36], fontSize: 28, color: 'gold', pin: 'left', at: [24, 80] }),
});
