import {
  box,
  button,
  column,
  container,
  label,
  picture,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { outline, thing } from '#engine/scene/pieces';
import { reelNodes } from '../common/reelGame/reelNodes';

export const miniReelCount = 3;
const cell = [176, 170] as const;
const frame = [cell[0] * miniReelCount, cell[1]] as const;
/** In the order of their ids, the cheapest first. */
const icons = ['cherries', 'lemon', 'bell', 'gem stone', 'crown'] as const;

const prize = (of: string, index: number) =>
  row(
    { look: 'pill', size: [196, 38], gap: 4, padding: 4 },
    {
      [`three${index}`]: thing(of, 28),
      [`of${index}`]: thing(of, 28),
      [`a${index}`]: thing(of, 28),
      [`prize${index}`]: text('1,000,000', { fontSize: 17, size: [92, 26], color: 'gold' }),
    },
  );

export const miniSlotMainPage = scene({
  path: 'POG/MainPage/scene.object',
  root: 'popup',
  title: 'Daily Spin',
  nodes: {
    body: row(
      { gap: 16 },
      {
        machine: column(
          { gap: 18 },
          {
            reels: box(
              { size: frame },
              {
                rim: picture('rim', { size: [frame[0] + 16, frame[1] + 16], at: [-8, -8] }),
                window: reelNodes(...frame),
                winFrame: states(['Hide', 'Show'], {
                  edge: outline(frame, 'gold', { at: [0, 0], shownIn: ['Show'] }),
                  stars: sparks({ size: frame, at: [0, 0], shownIn: ['Show'] }),
                }).with({ size: frame, at: [0, 0], look: 'none', overlaps: true }),
              },
            ),
            winPlate: box(
              { look: 'pill', size: [340, 58], flow: 'stack' },
              {
                winLine: timed(
                  { Hide: 0, Show: 500 },
                  {
                    nodes: {
                      sum: row(
                        { gap: 8, isJoined: true, pin: 'center', shownIn: ['Show'], motion: 'springIn' },
                        {
                          coin: thing('coin', 44),
                          winText: text('1,000,000', { fontSize: 36, size: [200, 50], color: 'gold' }),
                        },
                      ),
                    },
                  },
                ).with({ size: [330, 56], look: 'none', flow: 'stack' }),
              },
            ),
            spinBtn: button('Up', 'Dis')
              .with({ size: [300, 68], label: '', tint: 'go' })
              .containing({ spinText: text('Spin', { fontSize: 32, size: [280, 44] }) }),
          },
        ),
        prizes: column(
          { gap: 8 },
          {
            words: label('Three alike pay', { fontSize: 18, size: [190, 26] }),
            ...Object.fromEntries(icons.map((of, index) => [`row${index}`, prize(of, index)]).reverse()),
            others: label('Any other spin pays a little, too.', { fontSize: 16, size: [190, 46], lines: 2 }),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});

export const miniSlotIcons = scene({
  path: 'POG/MainPage/icons.object',
  flow: 'stack',
  nodes: Object.fromEntries(
    icons.map((of, index) => [
      `icon_${index + 1}`,
      container({ [`face${index}`]: thing(of, 130, { pin: 'center' }) }).with({ size: [150, 132], at: [0, 0] }),
    ]),
  ),
});
