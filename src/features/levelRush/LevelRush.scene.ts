import { xpBar, xpSigns } from '#app/topPanel/xpBar/XpBar.scene';
import { tooltipBubble } from '#app/ui/tooltips/bubble.scene';
import { button, column, label, progress, row, scene, series, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const number = { size: [22, 14], fontSize: 11, color: 'gold' } as const;
const time = { size: [106, 14], fontSize: 11, color: 'gold' } as const;

/** The way from the challenge's first level to its last, above the usual bar. */
const rushNodes = {
  ...xpBar.nodes,
  maxBetMarker: xpBar.nodes.maxBetMarker.with({ at: [50, 60] }),
  ribbon: timed(
    { OFF: 0, TIMER: 0, OUTRO: 200, LEVEL_BAR_INFO: 150, LEVEL_BAR_OUTRO: 200 },
    {
      nodes: {
        ribbonTime: text('00:00:00', { ...time, pin: 'center', shownIn: ['TIMER'] }),
        ribbonInfo: text('Level 6: +100,000', { ...time, pin: 'center', shownIn: ['LEVEL_BAR_INFO'] }),
      },
    },
  ).with({
    size: [106, 14],
    at: [50, 44],
    on: {
      OFF: 'off',
      TIMER: 'timer',
      OUTRO: 'timer_outro',
      LEVEL_BAR_INFO: 'level_bar_info',
      LEVEL_BAR_OUTRO: 'level_bar_outro',
    },
  }),
  totalProgress: row(
    { size: [106, 14], at: [50, 1], gap: 1, padding: 0 },
    {
      startText: text('5', number),
      totalBar: progress({ size: [58, 10], tint: 'gold' }),
      finishText: text('8', number),
    },
  ),
  failTooltip: timed(
    { Hide: 200, Show: 250 },
    {
      nodes: {
        failCard: row(
          { look: 'window', size: [260, 64], padding: 0, gap: 8, pin: 'center', shownIn: ['Show'] },
          {
            sign: states(['Over', 'Won'], {
              over: thing('hourglass done', 40, { pin: 'center', shownIn: ['Over'] }),
              won: thing('trophy', 40, { pin: 'center', shownIn: ['Won'] }),
            }).with({ size: [42, 42] }),
            endText: text('The time of the level rush is over', { size: [190, 46], fontSize: 16, lines: 2 }),
          },
        ),
      },
    },
  ).with({ size: [260, 64], at: [0, 66], overlaps: true }),
} as const;

export const levelRushXpBar = scene({
  path: 'LevelRush/XpBar/xpBar{Landscape}.object',
  args: ['Landscape', 'Portrait'],
  size: [206, 60],
  max: 2,
  nodes: rushNodes,
});

const xpButton = button('Up', 'Dis').with({
  size: [44, 44],
  color: 'gold',
  label: 'XP',
  fontSize: 18,
  pin: 'center',
  tint: 'go',
});
/** One button for all multipliers, which opens a page that sells them. */
export const levelRushXpButtonBar = scene({
  path: 'LevelRush/XpBar/xpBarXpBtnLandscape.object',
  size: [206, 60],
  max: 2,
  nodes: {
    ...rushNodes,
    xpButtons: states(['Default', 'Double', 'Triple', 'Quad'], {
      doubleXPBtn: xpButton,
      tripleXPBtn: xpButton,
      ...xpSigns,
    }).with({ size: [44, 44], pin: 'right' }),
  },
});

export const levelRushTooltip = scene({
  path: 'LevelRush/XpBar/tooltip.object',
  size: [290, 74],
  nodes: tooltipBubble([290, 74], [0, 64], {
    rocket: thing('rocket', 44),
    aboutText: text('Level rush! Reach level 8 in time, and every level on the way pays', {
      size: [222, 62],
      fontSize: 15,
      lines: 3,
    }),
  }),
});

const offer = column(
  { look: 'tile', size: [170, 236], gap: 6, padding: 10 },
  {
    rocket: thing('rocket', 76),
    multiplierTexts: text('x2 XP', { size: [150, 38], fontSize: 30, color: 'gold' }),
    durationTexts: text('60 minutes', { size: [150, 26], fontSize: 18 }),
    buyBtns: button()
      .with({ tint: 'go', label: '', size: [150, 50], padding: 0 })
      .containing({ priceTexts: text('$0.99', { size: [140, 32], fontSize: 24, pin: 'center' }) }),
  },
);
export const offerCount = 3;
export const levelRushPaymentPage = scene({
  path: 'LevelRush/PaymentPage/popup.object',
  root: 'popup',
  title: 'Faster Levels',
  nodes: {
    body: column(
      { gap: 12 },
      {
        words: label('More experience brings you through the rush in time!', { size: [540, 30], fontSize: 21 }),
        shelf: row(
          { gap: 12, padding: 0 },
          {
            offers: series(
              'offer_{0}',
              offerCount,
              states(['Show', 'Hide'], { card: offer }).with({ size: [170, 236] }),
            ),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});
