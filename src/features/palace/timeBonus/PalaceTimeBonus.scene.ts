import { box, button, column, label, picture, row, scene, states, text, timed } from '#engine/scene/contract';
import { amount, bare, thing } from '#engine/scene/pieces';
import { clockNodes } from '../../common/scene/clockNodes';

const ribbon = <const Key extends string>(of: string, key: Key, words: string) =>
  timed(
    { Hide: 200, Show: 400, On: 0 },
    {
      nodes: {
        band: row({ look: 'pill', size: [166, 34], gap: 4, padding: 0, motion: 'springIn', movesIn: ['Show'] }, {
          sign: thing(of, 24),
          [key]: text(words, { fontSize: 18, size: [120, 24], color: 'gold' }),
        } as Record<Key, ReturnType<typeof text>>),
      },
    },
  ).with({ size: [166, 34], at: [14, -12], look: 'none', overlaps: true });

export const palaceTimeBonusPanel = scene({
  path: 'Palace/UiComponents/timeBonusPanel.object',
  size: [250, 110],
  nodes: {
    ground: picture('window', { size: [250, 88], pin: 'bottom' }),
    chestStates: states(['Closed', 'Full'], {
      chest: thing('treasure chest', 80, { pin: 'center', motion: 'pulse', movesIn: ['Full'] }),
    }).with({ size: [84, 84], at: [4, 24], look: 'none' }),
    counter: timed(
      { Idle: 0, ANIM: 600 },
      {
        nodes: {
          prize: amount('coin', 'coinsText', text('100,000', { fontSize: 21, size: [108, 28], color: 'gold' })),
        },
      },
    ).with({ size: [150, 30], at: [92, 28], look: 'none' }),
    counterStates: timed(
      { Loading: 0, TIMER_APPEAR: 300, CLAIM_BTN_APPEAR: 300, ANIM_BONUS: 700, Retry: 0 },
      {
        events: { counterReady: 'ANIM_BONUS' },
        nodes: {
          timer: row(
            { gap: 2, pin: 'center', shownIn: ['TIMER_APPEAR'] },
            {
              clock: thing('alarm clock', 28),
              ...clockNodes(21, [28, 28]),
            },
          ),
          claim: box(
            { size: [140, 44], pin: 'center', shownIn: ['CLAIM_BTN_APPEAR'] },
            { claimBtn: button('Up', 'Dis').with({ size: [140, 44], tint: 'go', fontSize: 24 }) },
          ),
          paid: thing('check mark button', 38, { pin: 'center', shownIn: ['ANIM_BONUS'], motion: 'springIn' }),
          retry: box(
            { size: [140, 44], pin: 'center', shownIn: ['Retry'] },
            { retryBtn: button('Up', 'Dis').with({ size: [140, 44], label: 'Try again', fontSize: 20 }) },
          ),
        },
      },
    ).with({ size: [150, 46], at: [92, 60], look: 'none' }),
    rapidRibbon: ribbon('high voltage', 'rapidText', 'Express x2'),
    duplexRibbon: ribbon('money bag', 'duplexText', 'Mega x3'),
    statesBtnInfo: timed(
      { Hide: 150, Show: 150 },
      { nodes: { infoBtn: button('Up', 'Dis').with({ size: [44, 44], label: 'i', padding: 0 }) } },
    ).with({ size: [44, 44], pin: 'topRight', at: [10, -20], look: 'none', overlaps: true }),
    tooltipHolder: bare(290, 76, { at: [0, -100], overlaps: true }),
  },
});

export const palaceTimeBonusTooltip = scene({
  path: 'Palace/UiComponents/timeBonusTooltip.object',
  size: [290, 76],
  nodes: {
    tooltipStates: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          bubble: column(
            { look: 'plate', size: [290, 76], gap: 0, padding: 4 },
            {
              promotionText: text('Bigger bonus!', { size: [270, 30], fontSize: 22, color: 'gold' }),
              words: label('All that you collect now is larger.', { size: [270, 26], fontSize: 17 }),
            },
          ),
        },
      },
    ).with({ size: [290, 76], look: 'none' }),
  },
});
