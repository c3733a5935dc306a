import { box, button, label, picture, row, scene, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { goodsShelf } from '../../common/payments/pages/goodsShelf';

/** The player's stars. The "+" of `goldiesIndication` stands in its holder. */
export const palaceStarsBalanceBar = scene({
  path: 'Palace/UiComponents/starsBalanceBar.object',
  size: [170, 48],
  flow: 'stack',
  nodes: {
    ground: picture('pill', { size: [164, 40], at: [2, 4] }),
    amountStars: timed(
      { Idle: 0, ANIM_TEXT: 500, ANIM_TEXT_MAXED_OUT: 500, ANIM_TEXT_STAR_BOOSTER: 700 },
      {
        events: { runGoldiesBtnAnim: 'ANIM_TEXT' },
        nodes: {
          star: thing('glowing star', 34, {
            at: [6, 7],
            motion: 'pulse',
            movesIn: ['ANIM_TEXT', 'ANIM_TEXT_MAXED_OUT', 'ANIM_TEXT_STAR_BOOSTER'],
          }),
          starsText: text('50', { size: [64, 32], at: [44, 8], fontSize: 24 }),
        },
      },
    ).with({
      size: [120, 48],
      at: [0, 0],
      look: 'none',
      briefly: ['ANIM_TEXT', 'ANIM_TEXT_MAXED_OUT', 'ANIM_TEXT_STAR_BOOSTER'],
    }),
    maxedOutMode: timed(
      { Default: 0, MaxedOut: 200 },
      {
        events: { runGoldiesButtonStaticUp: 'Default', runGoldiesButtonStaticDisable: 'MaxedOut' },
        nodes: {
          full: box(
            { look: 'badge', size: [50, 20], at: [50, 32], shownIn: ['MaxedOut'] },
            { word: label('FULL', { fontSize: 13 }) },
          ),
        },
      },
    ).with({ size: [120, 48], at: [0, 0], look: 'none', overlaps: true }),
    goldiesHolder: bare(44, 44, { at: [122, 2] }),
    starMultiplier: timed(
      { Hide: 200, Show: 250 },
      {
        nodes: {
          multiplierBtn: button('Up')
            .with({ size: [48, 48], look: 'none', label: '', padding: 0 })
            .containing({
              double: box(
                { look: 'badge', size: [32, 24], pin: 'bottomRight', at: [0, 0], motion: 'springIn' },
                { multiplierText: text('x2', { fontSize: 15, size: [30, 20] }) },
              ),
            }),
        },
      },
    ).with({ size: [48, 48], at: [0, 0], look: 'none', overlaps: true }),
    tooltipHolder: bare(270, 64, { at: [0, 54], overlaps: true }),
  },
});

/** Leads to the page that sells stars. */
export const palaceGoldiesIndication = scene({
  path: 'Palace/UiComponents/goldiesIndication.object',
  size: [44, 44],
  nodes: {
    goldyPPBtn: button('Up', 'Dis').with({ size: [44, 44], label: '+', fontSize: 30, tint: 'go', padding: 0 }),
    goldy: timed(
      { Idle: 0, Anim: 400 },
      { nodes: { shine: picture('glow', { size: [60, 60], pin: 'center', tint: 'gold', shownIn: ['Anim'] }) } },
    ).with({ size: [44, 44], at: [0, 0], look: 'none', overlaps: true, briefly: ['Anim'] }),
  },
});

/** Offers stars in a room whose items are too dear. */
export const palaceGetGoldies = scene({
  path: 'Palace/UiComponents/getGoldies.object',
  size: [124, 44],
  nodes: {
    indication: timed(
      { Hide: 150, Show: 250 },
      {
        nodes: {
          getGoldiesBtn: button('Up', 'Dis').with({ size: [124, 44], label: 'Get stars', tint: 'go', fontSize: 20 }),
        },
      },
    ).with({ size: [124, 44], look: 'none' }),
  },
});

export const palaceGoldiesPage = scene({
  path: 'Palace/PaymentPage/goldiesPage.object',
  root: 'popup',
  title: 'More Stars',
  nodes: {
    words: row({ gap: 6 }, { words: label('Build your rooms without waiting!', { fontSize: 20 }) }),
    shelf: goodsShelf('glowing star', '{0} stars'),
    closeBtn: button(),
  },
});
