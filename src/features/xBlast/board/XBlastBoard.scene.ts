import {
  box,
  button,
  column,
  container,
  holder,
  label,
  picture,
  row,
  scene,
  series,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';

const cell = [100, 100] as const;
const middle = (state: string) => ({ pin: 'center', shownIn: [state] }) as const;

const item = timed(
  { Idle: 0, Blast: 450, Nothing: 0, Win: 500, GrandWin: 900 },
  {
    nodes: {
      ground: picture('tile', { size: cell, tint: 'night', pin: 'center' }),
      itemBtns: button()
        .with({ size: cell, tint: 'raised', padding: 0, ...middle('Idle') })
        .containing({ covers: bare(76, 76) }),
      blast: thing('collision', 110, { motion: ['springIn', 'shake'], ...middle('Blast') }),
      nothing: thing('dashing away', 56, { opacity: 0.45, ...middle('Nothing') }),
      winImages: container({ coins: thing('money bag', 76, { motion: 'springIn' }) }).with(middle('Win')),
      prizeStates: states(['Hide', 'Show'], {
        plate: box(
          { look: 'pill', size: [96, 32], padding: 0, flow: 'stack', shownIn: ['Show'] },
          { prizeTexts: text('25,000', { fontSize: 20, color: 'gold', size: [90, 26] }) },
        ),
      }).with({ size: [96, 32], pin: 'bottom', at: [0, 2], shownIn: ['Win'], overlaps: true }),
      grandWinImages: container({ gem: shining('gem stone', 80) }).with(middle('GrandWin')),
    },
  },
).with({ size: cell });

export const xBlastGameSheet = scene({
  path: 'XBlast/XBlastGameSheet/screen.object',
  root: 'popup',
  title: 'XBlast',
  nodes: {
    reasonText: text('Blast a square and look for the gem!', { fontSize: 22, size: [720, 30] }),
    body: row(
      { gap: 14 },
      {
        side: column(
          { size: [196, 'fit'], gap: 8 },
          {
            prize: column(
              { look: 'panel', size: [196, 214], gap: 2, padding: 6 },
              {
                boardText: text('Board {0}', { fontSize: 22, color: 'gold', size: [180, 28] }),
                gem: thing('gem stone', 50, { motion: 'float' }),
                words: label('Find the gem to win', { fontSize: 17, size: [180, 22] }),
                finalRewardsHolder: holder(180, 90),
              },
            ),
            picks: row(
              { look: 'pill', size: [196, 44], gap: 8 },
              { pick: thing('pick', 32), picksText: text('Picks: {0}', { fontSize: 24, size: [120, 30] }) },
            ),
            buttons: row(
              { gap: 8 },
              {
                infoBtn: button().with({ label: '?', size: [46, 46], fontSize: 24, padding: 0, tint: 'raised' }),
                extraPickBtn: button('Up', 'Dis').with({
                  label: 'Get picks',
                  size: [142, 46],
                  fontSize: 22,
                  tint: 'go',
                }),
              },
            ),
          },
        ),
        previewStates: states(['Play', 'Preview'], {
          board: box(
            { flow: 'row', columns: 5, gap: 8, size: [532, 316], pin: 'center' },
            { items: series('item_{0}', 15, item) },
          ),
          curtain: box(
            { look: 'dim', size: [540, 324], flow: 'column', gap: 8, ...middle('Preview') },
            {
              noPicks: thing('pick', 90),
              noPicksWords: label('Spin or get picks to go on', { fontSize: 28, size: [480, 36] }),
            },
          ),
        }).with({ size: [540, 324] }),
      },
    ),
    closeBtn: button(),
  },
});

export const xBlastLoader = scene({
  path: 'XBlast/Loader/loader.object',
  root: 'popup',
  title: 'XBlast',
  flow: 'column',
  nodes: {
    hero: thing('firecracker', 120, { motion: 'pulse' }),
    words: label('Lighting the fuse', { fontSize: 22, size: [320, 30] }),
  },
});
