import {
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
import { amount, bare, shining, thing } from '#engine/scene/pieces';
import { type Lesson, lessonPages } from '../../common/tutorials/howToPlayScene';
import { nextButton, turnLessonButton } from '../screen/Lessons.scene';

export const bingoBoard = scene({
  path: '{VudavEzozod}/BingoBoard/sceneMain.object',
  size: [820, 400],
  nodes: {
    startAnim: timed(
      { Hidden: 0, Start: 400 },
      {
        nodes: {
          board: box(
            {
              look: 'panel',
              size: [396, 396],
              pin: 'center',
              columns: 4,
              gap: 4,
              padding: 4,
              shownIn: ['Start'],
              motion: 'springIn',
            },
            { cellHolders: series('cell{0}', 16, bare(92, 92), 1) },
          ),
        },
      },
    ).with({ size: [396, 396], pin: 'center' }),
    lines: column(
      { gap: 8, pin: 'left', at: [20, 0] },
      {
        ball: thing('pool 8 ball', 100, { motion: 'float' }),
        words: label('Your cards mark the board. Every line pays!', { size: [170, 100], lines: 4, fontSize: 20 }),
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
    tooltipHolder: bare(300, 70, { pin: 'topLeft' }),
    infoTooltipHolder: bare(202, 78, { pin: 'topRight', at: [4, 0] }),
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
              pegasusHolder: bare(68, 68, { pin: 'center', motion: 'pulse', movesIn: ['Daub', 'Line'] }),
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
          tooltipText: text('Find the card Crab to mark this cell.', { size: [270, 54], lines: 2, fontSize: 18 }),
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

const lessons: readonly Lesson[] = [
  ['pool 8 ball', 'Welcome to the bingo board of your album!'],
  ['joker', 'Each cell waits for one card of your album.'],
  ['treasure chest', 'Chests bring cards, and each marks its cell.'],
  ['sparkles', 'Four marked cells in a row, a column or a diagonal make a line.'],
  ['coin', 'Each line pays coins.'],
  ['chart increasing', 'The next line always pays more than the one before.'],
];
const grandPrize = <const Key extends string>(key: Key) =>
  amount('coin', key, text('5,000,000', { size: [200, 48], fontSize: 40, color: 'gold' }));

/** Six pages of its content, and then the capsule with the grand prize. */
export const bingoWalkthrough = scene({
  path: '{VudavEzozod}/BingoBoardWalkthrough/BingoBoardWalkthrough.object',
  root: 'popup',
  title: 'Album Bingo',
  size: [560, 420],
  nodes: {
    contentHolder: bare(500, 340, { pin: 'center', at: [0, 14] }).containing({
      contentStates: states(['Show', 'Hide'], {
        pages: lessonPages(lessons).with({ size: [480, 250], pin: 'top' }),
        nextBtn1: nextButton().with({ pin: 'bottom' }),
      }).with({ size: [500, 340], pin: 'center' }),
    }),
    walkthrougTopPanelHolder: bare(500, 340, { pin: 'center', at: [0, 14] }).containing({
      statesCapsule: states(['Hide', 'Show'], {
        prize: column(
          { gap: 14, pin: 'center', shownIn: ['Show'] },
          {
            art: shining('money bag', 120),
            words: label('Fill the whole board to win the grand prize!', { fontSize: 22 }),
            won: grandPrize('rewardBingoText'),
            gotIt: nextButton('Got it'),
          },
        ),
      }).with({ size: [500, 340], pin: 'center' }),
    }),
    closeBtn: button(),
  },
});

export const bingoInfoPopup = scene({
  path: '{VudavEzozod}/BingoTutorial/popup.object',
  root: 'popup',
  title: 'Album Bingo',
  size: [560, 420],
  nodes: {
    itemsHolder: bare(480, 250, { pin: 'top', at: [0, 56] }),
    nextBtn: turnLessonButton().with({ pin: 'bottom', at: [0, 26] }),
    closeBtn: button(),
  },
});
/** The first page has the grand prize; the others have a lesson each. */
const tutorialPages = lessonPages([1, 2, 3, 5].map((index) => lessons[index]!)).with({ pin: 'center' });
export const bingoTutorialPageItem = scene({
  path: '{VudavEzozod}/BingoTutorial/page{1}Item.object',
  args: ['VudavEzozod', 'VarnicaAscension'].flatMap((theme) => [1, 2, 3, 4].map((page) => [theme, page])),
  max: 5,
  size: [480, 250],
  nodes: { tutorialPages },
});
export const bingoTutorialRewardItem = scene({
  path: '{VudavEzozod}/BingoTutorial/page0Item.object',
  size: [480, 250],
  nodes: {
    all: column(
      { gap: 14, pin: 'center' },
      {
        art: shining('money bag', 120),
        words: label('A full board pays the grand prize!', { fontSize: 22 }),
        won: grandPrize('txt'),
      },
    ),
  },
});
export const bingoInfoTooltip = scene({
  path: '{VudavEzozod}/BingoBoard/infoTooltip.object',
  size: [202, 78],
  nodes: {
    tooltip: states(['Hide', 'Show'], {
      bubble: box(
        { look: 'window', size: [202, 78], flow: 'stack' },
        { words: label('Press a cell to see which card it waits for.', { size: [184, 66], lines: 3, fontSize: 16 }) },
      ),
    }).with({ size: [202, 78], pin: 'center' }),
  },
});
