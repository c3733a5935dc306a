import { picture, progress, sparks, text, timed } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';

const size = [104, 140] as const;

/** A card beside the reels that counts the spins up to a prize. `SpinProgressUiControl` fills it. */
export const spinProgressCard = (counted: string, at: readonly [number, number]) => ({
  spin_progress: timed(
    { default: 0, disabled: 0, resize: 400, full: 900 },
    {
      nodes: {
        card: picture('window', { size, at: [0, 0] }),
        rays: turningRays(190, { at: [0, -22], shownIn: ['full'] }),
        counted: thing(counted, 78, { at: [13, 8], motion: 'pulse', movesIn: ['full', 'resize'] }),
        progress_bar: progress({ size: [84, 16], at: [10, 90], tint: 'gold' }),
        progress_txt: text('0 / 10', { size: [92, 24], at: [6, 107], fontSize: 19, color: 'gold' }),
        stars: sparks({ size, at: [0, 0], shownIn: ['full'] }),
        shade: picture('tile', { size, at: [0, 0], tint: 'night', opacity: 0.6, shownIn: ['disabled'] }),
      },
    },
  ).with({ size, at }),
});
