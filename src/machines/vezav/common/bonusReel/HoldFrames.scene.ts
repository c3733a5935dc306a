import { label, picture, row, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { reelsBox } from '../../../framework/screen/scene/Slot.scene';

const holdFrame = (reel: number) =>
  states(['hide', 'show'], {
    light: picture('glow', { size: [220, 520], pin: 'center', tint: 'gold', opacity: 0.4, motion: 'pulse' }),
    plate: row(
      { look: 'pill', size: [128, 38], pin: 'top', at: [0, -14], motion: 'springIn' },
      {
        lock: thing('locked', 28),
        words: label('HELD', { fontSize: 22, color: 'gold' }),
      },
    ),
  }).with({ size: [150, 396], at: [reelsBox.at[0] + 150 * reel, reelsBox.at[1]], flow: 'stack' });

/** What `Slot317HoldScatController` shows over the reels that it holds. */
export const holdFrames = Object.fromEntries([0, 1, 2, 3, 4].map((reel) => [`hold_frame_${reel}`, holdFrame(reel)]));
