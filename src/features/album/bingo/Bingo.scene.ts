import {
  holder,
  scene,
  box,
  series,
  column,
  label,
  text,
  timed,
  button,
  picture,
  sparks,
  states,
} from '#engine/scene/contract';
import { thing, amount, shining } from '#engine/scene/pieces';
import { lessonsScene } from '../screen/Lessons.scene';

const place = (width: number, height: number) => holder(width, height).with({ look: 'none' });

export const bingoBoard = scene({
  path: '{VudavEzozod}/BingoBoard/sceneMain.object',
  size: [820, 400],
  nodes: {
    board: box(
      { look: 'panel', size: [396, 396], pin: 'center', columns: 4, gap: 4, padding: 4 },
      {
        cellHolders: series('cell{0}', 16, place(92, 92), 1),
      },
    ),
    lines: column(
      { gap: 8, pin: 'left', at: [20, 0] },
      {
        ball: thing('pool 8 ball', 100, { motion: 'float' }),
        words: label('Your cards daub the board. Every line pays!', { size: [170, 100], lines: 4, fontSize: 20 }),
      },
    ),
    grand: column(
      { gap: 8, pin: 'right', at: [14, 0] },
      {
        bag: thing('money bag', 110),
        words: label('Full board', { fontSize: 22 }),
        won: amount('coin', 'finalRewardText', text('5,000,000', { size: [134, 34], fontSize: 25, color: 'gold' })),
      },
    ),
    flight: states(['None', 'Flying'], { figure: thing('unicorn', 110, { pin: 'center' }) }).with({
      size: [110, 110],
      pin: 'topLeft',
    }),
    tooltipHolder: place(300, 70).with({ pin: 'topLeft' }),
  },
});

const tile = { size: [92, 92], pin: 'center' } as const;
export const bingoCell = scene({
  path: '{VudavEzozod}/BingoBoard/cell.object',
  max: 16,
  size: [92, 92],
  nodes: {
    cell: timed(
      { Open: 0, Daubed: 0, Daub: 300, Line: 700 },
      {
        nodes: {
          cellBtn: button()
            .with({ ...tile, tint: 'raised', padding: 0, flow: 'stack' })
            .containing({
              gold: picture('tile', { ...tile, tint: 'gold', shownIn: ['Daubed', 'Daub', 'Line'] }),
              pegasusHolder: place(68, 68).with({ pin: 'center', motion: 'pulse', movesIn: ['Daub', 'Line'] }),
              numberText: text('16', { size: [26, 22], fontSize: 17, pin: 'topLeft', at: [4, 4] }),
            }),
          stars: sparks({ ...tile, shownIn: ['Daub', 'Line'] }),
        },
      },
    ).with(tile),
  },
});
export const bingoCellTooltip = scene({
  path: '{VudavEzozod}/BingoBoard/cellTooltip.object',
  size: [300, 70],
  nodes: {
    tooltip: states(['Hide', 'Show'], {
      bubble: box(
        { look: 'window', size: [300, 70], flow: 'stack' },
        {
          tooltipText: text('Find the card Crab to daub this cell.', { size: [270, 54], lines: 2, fontSize: 18 }),
        },
      ),
    }).with({ size: [300, 70], pin: 'center' }),
  },
});

export const bingoRewardPopup = scene({
  path: '{VudavEzozod}/BingoBoard/rewardPopup.object',
  root: 'popup',
  title: 'Bingo!',
  size: [560, 420],
  nodes: {
    all: column(
      { gap: 10, pin: 'center', at: [0, 14] },
      {
        art: shining('money bag', 150),
        whatText: text('A line is complete', { size: [460, 38], fontSize: 28 }),
        won: amount('coin', 'rewardText', text('5,000,000', { size: [200, 48], fontSize: 40, color: 'gold' })),
        collectBtn: button().with({ size: [190, 52], tint: 'go' }),
      },
    ),
  },
});

export const bingoWalkthrough = lessonsScene(
  '{VudavEzozod}/BingoBoardWalkthrough/BingoBoardWalkthrough.object',
  'Album Bingo',
  [
    ['treasure chest', 'Each cell waits for one card of your album. Press a cell to see which.'],
    ['pool 8 ball', 'Your cards daub their cells. Each row, column and diagonal pays coins.'],
    ['money bag', 'Fill the whole board to win the grand prize!'],
  ],
);
