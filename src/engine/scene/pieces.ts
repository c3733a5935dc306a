import { box, flyingCoins, holder, type NodeContract, picture, row, sparks } from './contract';
import type { Length, Looks } from './looks';
import type { Tint } from './palette';

// Decor that many scenes share, so that the same thing looks the same everywhere.

/** A square picture by its name. */
export const thing = (of: string, side: number, looks?: Looks) => picture({ of }, { size: [side, side], ...looks });

/** A place that the code fills. Of itself it shows nothing. */
export const bare = (width: Length, height: Length, looks?: Looks) =>
  holder(width, height).with({ look: 'none', ...looks });

/** Takes the room that the other nodes of a row leave. */
export const space = picture('none', { size: ['fill', 1] });

/** Golden letters across the upper edge of their parent. */
export const heading = (words: string, width = 440) =>
  picture({ words }, { size: [width, 76], pin: 'top', at: [0, -36] });

export const turningRays = (side: number, looks?: Looks) =>
  picture('rays', { size: [side, side], pin: 'center', motion: 'turn', ...looks });

/** A thin frame that leaves what lies in it in sight. Its corners are those of a machine's frame. */
export const outline = (size: readonly [number, number], tint: Tint, looks?: Looks) =>
  picture('outline', { size, tint, overlaps: true, ...looks });

/** A reward: its picture springs in over turning rays, among sparks. */
export const shining = (of: string, side: number, looks?: Looks) =>
  box(
    { size: [side, side], ...looks },
    {
      rays: turningRays(2 * side),
      picture: thing(of, side, { pin: 'center', motion: 'springIn' }),
      sparks: sparks({ size: [2 * side, side], pin: 'center' }),
    },
  );

/** A big win: golden words spring in over turning rays, and coins fly. */
export const celebration = (words: string, looks?: Looks) =>
  box(
    { size: [620, 150], ...looks },
    {
      rays: turningRays(720),
      coins: flyingCoins({ size: [420, 420], pin: 'center' }),
      words: picture({ words }, { size: [620, 150], pin: 'center', motion: ['springIn', 'float'] }),
    },
  );

/** A text with its picture before it: `amount('coin', 'prize', text('25,000', { fontSize: 40, color: 'gold' }))`. */
export const amount = <const Key extends string, Text extends NodeContract>(of: string, key: Key, text: Text) =>
  row({ gap: 6, isJoined: true }, {
    'its picture': thing(of, Math.round(1.3 * (text.fontSize ?? 18))),
    [key]: text,
  } as Record<Key, Text>);
