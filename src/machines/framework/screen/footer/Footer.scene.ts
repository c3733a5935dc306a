import { barSkin, buttonSkin } from '#app/topPanel/barSkins';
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
  touchArea,
} from '#engine/scene/contract';

const gameButton = () => button('enable', 'disable', 'Up', 'Dis');
const caption = (words: string, ...shownIn: string[]) =>
  label(words, {
    fontSize: 14,
    color: 'quiet',
    size: ['fill', 18],
    pin: 'bottom',
    at: [0, 6],
    shownIn: shownIn.length ? shownIn : undefined,
  });
const value = (width: number, fontSize: number) => ({ size: [width, 36], fontSize, pin: 'top', at: [0, 4] }) as const;
const betStep = (sign: string) =>
  button('enable', 'disable', 'Up', 'Dis', 'Upbigbet', 'DisBigbet').with({
    size: [48, 56],
    label: sign,
    fontSize: 32,
    on: { DisBigbet: 'Disbigbet' },
  });
const half = (width: number, words: string) => ({ size: [width, 44], label: words, fontSize: 17, padding: 0 }) as const;
const face = (words: string, ...shownIn: string[]) =>
  label(words, { fontSize: 42, size: [140, 54], pin: 'top', at: [0, 8], shownIn });
const above = (x: number, y = 100) => ({ pin: 'bottom', at: [x, y] }) as const;

// The bar is full on the narrowest screen.
export const slotFooter = scene({
  path: 'FooterInSlot/FooterInSlot/scene{Skinable}.object',
  // The braces take the name of a skin; without a skin they stay empty.
  args: [''],
  root: 'screen',
  max: 2,
  nodes: {
    bar: row(
      { look: 'bar', size: ['fill', 92], pin: 'bottom', gap: 8, padding: 0 },
      {
        barSkin: barSkin(92, true),
        interfaceStates: states(['Default', 'Multiplier', 'Bigbet'], {
          lineButtons: states(['Show', 'Hide'], {
            maxLinesButton: gameButton()
              .with({ look: 'field', size: [58, 64], padding: 0 })
              .containing({ linesText: text('25', value(50, 26)), linesCaption: caption('Lines') }),
            lineSteps: column(
              { gap: 0 },
              {
                linesButton: gameButton().with({ ...half(44, '+'), fontSize: 24 }),
                linesDecreaseButton: gameButton().with({ ...half(44, '-'), fontSize: 24 }),
              },
            ),
          }).with({
            size: [106, 88],
            pin: 'center',
            flow: 'row',
            gap: 4,
            padding: 0,
            shownIn: ['Default', 'Multiplier'],
          }),
          fixedLines: box(
            { look: 'field', size: [106, 64], pin: 'center', shownIn: ['Bigbet'] },
            { fixedLinesText: text('25', value(96, 26)), fixedLinesCaption: caption('Lines') },
          ),
          totalWinBox: states(['Hide', 'Show'], {
            totalWinField: box(
              { look: 'field', size: [106, 64] },
              { totalWinText: text('0', { ...value(96, 22), color: 'gold' }), totalWinCaption: caption('Total win') },
            ),
          }).with({ size: [106, 64], pin: 'center', padding: 0 }),
        }).with({ size: [106, 88] }),
        betDecreaseButton: betStep('-'),
        betField: box(
          { look: 'field', size: [124, 64] },
          { totalBetText: text('0', value(104, 26)), betCaption: caption('Total bet') },
        ),
        betButton: betStep('+'),
        winFolderStates: states(['Default', 'Multiplier', 'Bigbet'], {
          winCaptions: states(['Win', 'TotalWin'], {
            spinCaption: caption('Win', 'Win'),
            seriesCaption: { ...caption('Total win', 'TotalWin'), kind: 'text' as const },
          }).with({ size: [172, 64], pin: 'center' }),
          winText: text('0', { ...value(150, 32), color: 'gold' }),
        }).with({ look: 'field', size: [172, 64] }),
        choices: column(
          { gap: 0 },
          {
            maxBetButton: button('up_max_bet', 'up_tougle_max_bet', 'dis_max_bet', 'dis_tougle_max_bet')
              .with({ size: [88, 44], padding: 0 })
              .containing({
                maxOff: label('Max bet', {
                  fontSize: 17,
                  size: [80, 38],
                  pin: 'top',
                  shownIn: ['up_max_bet', 'dis_max_bet'],
                }),
                maxOn: label('Max bet', {
                  fontSize: 17,
                  color: 'gold',
                  size: [80, 38],
                  pin: 'top',
                  shownIn: ['up_tougle_max_bet', 'dis_tougle_max_bet'],
                }),
              }),
            autoButton: gameButton().with(half(88, 'Auto')),
          },
        ),
        spinButton: gameButton()
          .with({ id: 'spin_button', size: [152, 76], tint: 'go', padding: 0 })
          .containing({
            spinSkin: buttonSkin(152, 76),
            spinContourHolder: holder(152, 76).with({ pin: 'center' }),
            spinFace: states(['Spin', 'Stop', 'Skip', 'Auto'], {
              spin: face('SPIN', 'Spin'),
              stop: face('STOP', 'Stop'),
              skip: face('SKIP', 'Skip'),
              stopAuto: label('STOP', { fontSize: 32, size: [140, 40], pin: 'top', at: [0, 4], shownIn: ['Auto'] }),
              autoSpinsText: text('{0} left', {
                fontSize: 18,
                size: [140, 24],
                pin: 'top',
                at: [0, 42],
                shownIn: ['Auto'],
              }),
            }).with({ size: [152, 76], pin: 'center' }),
          }),
        paytableButton: gameButton().with({ size: [44, 56], label: '?', fontSize: 26, padding: 0 }),
      },
    ),
    indicator: states(['Empty', 'Freespins', 'CustomIndicator'], {
      customIndicatorHolder: holder(236, 36).with({ pin: 'center', shownIn: ['CustomIndicator'] }),
      freeSpinsPill: row(
        { look: 'pill', size: [236, 36], gap: 4, pin: 'center', shownIn: ['Freespins'] },
        {
          freeSpinsWords: label('Free spins left', { fontSize: 20, size: [136, 28] }),
          freeSpinsText: text('12  x3', { fontSize: 22, color: 'gold', size: [76, 28] }),
        },
      ),
    }).with({ ...above(0, 82), size: [236, 36], padding: 0 }),
    paysBothWays: states(['default', 'show', 'hide'], {
      bothWays: label('Pays both ways', {
        look: 'pill',
        size: [150, 28],
        fontSize: 16,
        color: 'gold',
        shownIn: ['show'],
      }),
    }).with({ id: 'pays_both_ways_box', ...above(-300, 88), size: [150, 28], padding: 0 }),
    maxBetTooltip: timed(
      { hide: 0, show: 200, show_lowered: 200, show_min_bet: 200 },
      {
        nodes: {
          tooltipBox: box(
            { look: 'field', size: [250, 72] },
            {
              isMax: label('This is the highest bet', { ...value(230, 18), shownIn: ['show'] }),
              isLowered: label('Bet lowered to fit your coins', { ...value(230, 17), shownIn: ['show_lowered'] }),
              isMinimum: label('You play the minimum bet', { ...value(230, 18), shownIn: ['show_min_bet'] }),
              tooltipAmount: row(
                { pin: 'bottom', at: [0, 6], gap: 4 },
                {
                  tooltipCoin: picture({ of: 'coin' }, { size: [28, 28] }),
                  coinsText: text('0', { fontSize: 24, color: 'gold', size: [110, 30] }),
                },
              ),
            },
          ),
        },
      },
    ).with({ ...above(-186, 96), size: [250, 72], padding: 0 }),
    upgradeButtonStates: states(['Hide', 'Show', 'Freespins'], {
      upgradeButtonHolder: holder(180, 56).with({ shownIn: ['Show'] }),
    }).with({ ...above(-330), size: [180, 56] }),
    skinButtonHolder: holder(56, 56).with({ pin: 'bottomLeft', at: [10, 100] }),
    superBonusMask: states(['Hide', 'Show'], {
      superBonusWheelIconHolder: holder(64, 64).with({ at: [0, 0] }),
      superBonusWheelCounterIconHolder: holder(32, 24).with({ at: [40, 40] }),
    }).with({ pin: 'bottomRight', at: [10, 184], size: [72, 64] }),
    fastSpinHolder: holder(76, 76).with({ pin: 'bottomRight', at: [8, 100] }),
    autoSpinOutside: touchArea(16, 16).with({ pin: 'topLeft' }),
    autoSpinPanel: container({
      autoSpinBox: column(
        { look: 'field', gap: 6, padding: 10 },
        {
          autoSpinTitle: label('Auto spins', { fontSize: 18, color: 'gold', size: [110, 26] }),
          counterButtons: series(
            'counter_{0}',
            5,
            button()
              .with({ size: [110, 46], padding: 0 })
              .containing({ counterTexts: text('10', { fontSize: 24, size: [100, 40], pin: 'top' }) }),
          ),
        },
      ),
    }).with(above(158, 96)),
  },
});
