import { picture, sparks, type StateLengths, timed } from '#engine/scene/contract';
import { reelsBox } from '../../screen/scene/Slot.scene';

/** For the machine's "slot/scene.object": a symbol that hides a whole reel of five. Its first state is "hide". */
export const reelCover = (icon: number, shownIn: readonly string[], { reel = 0, moves = shownIn, length = 0 } = {}) =>
  timed(
    {
      hide: 0,
      ...Object.fromEntries(shownIn.map((state) => [state, moves.includes(state) ? length : 0])),
    } as StateLengths,
    {
      nodes: {
        back: picture('rim', { size: [148, 396], pin: 'center', shownIn }),
        symbol: picture(
          { of: `machine symbol ${icon}` },
          { size: [132, 380], pin: 'center', shownIn, motion: 'pulse', movesIn: moves },
        ),
        stars: sparks({ size: [148, 396], pin: 'center', shownIn: moves }),
      },
    },
  ).with({ size: [150, 396], at: [reelsBox.at[0] + 150 * reel, reelsBox.at[1]], flow: 'stack' });
