import { box, label, text, timed } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';

const foot = { fontSize: 18, size: [150, 24], pin: 'bottom', at: [0, 6] } as const;
const others = ['default', 'increase', 'decrease', 'anticipation'];

/** The pot that all players fill, to the left of the reels and above the counter of re-spins. */
export const socialJackpotNodes = {
  social_jackpot: timed(
    { default: 0, increase: 400, decrease: 400, anticipation: 0, win: 2000, otherwin: 3000, otherwin_noname: 3000 },
    {
      nodes: {
        shine: turningRays(260, { shownIn: ['anticipation', 'win'] }),
        board: box(
          { look: 'window', size: [164, 116], pin: 'center' },
          {
            cup: thing('trophy', 48, { pin: 'top', at: [0, -30], motion: 'pulse', movesIn: ['anticipation', 'win'] }),
            social_jackpot_name_txt: text('MEGA', { fontSize: 24, size: [150, 28], pin: 'top', at: [0, 20] }),
            social_jackpot_txt: text('25,000,000', {
              fontSize: 26,
              color: 'gold',
              size: [150, 32],
              pin: 'top',
              at: [0, 50],
            }),
            shared: label('Shared jackpot', { ...foot, shownIn: others }),
            mine: label('You won!', { ...foot, shownIn: ['win'] }),
            nameless: label('Just won!', { ...foot, shownIn: ['otherwin_noname'] }),
            player_name_txt: text('Robin won!', { ...foot, shownIn: ['otherwin'] }),
          },
        ),
      },
    },
  ).with({ size: [164, 116], at: [10, 146] }),
};
