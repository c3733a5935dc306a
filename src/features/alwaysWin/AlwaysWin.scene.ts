import {
  box,
  button,
  clipped,
  column,
  container,
  holder,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, celebration, thing, turningRays } from '#engine/scene/pieces';

/** The reels show three of their icons. The last three are those that the first three follow. */
export const awmReelLayout = { iconCount: 17, shownCount: 3, width: 132, cell: 98 } as const;
const { iconCount, shownCount, width, cell } = awmReelLayout;
const reelsSize = [3 * width + 24, shownCount * cell + 20] as const;

/** Half of the symbols are the plain ones, the others are golden. */
const symbols = ['cherries', 'lemon', 'grapes', 'bell', 'four leaf clover'];
const goldenSymbols = ['star', 'money bag', 'trophy', 'gem stone', 'crown'];
export const awmSymbolCount = symbols.length;
const symbol = (side: number, looks = {}) =>
  sprite({ of: [...symbols, ...goldenSymbols] }, { size: [side, side], ...looks });

/** In milliseconds. */
export const awmDurations = { goWild: 800, reel: 500 } as const;
const token = (number: number) => thing('coin', 42, { shownIn: ['Full', 'SPIN_1', 'SPIN_2'].slice(0, 4 - number) });
const wild = timed({ Default: 0, GoWold: awmDurations.goWild, ZoomOut: 400 });

export const awmBonus = scene({
  path: 'CollectiblesAlwaysWinMachine/AwmBonus/screne.object',
  root: 'popup',
  title: 'Always Win',
  size: [1010, 490],
  nodes: {
    payTable: column(
      { size: [236, 400], look: 'plate', pin: 'left', at: [24, 6], gap: 4, padding: 8 },
      {
        payTitle: states(['Plain', 'Golden'], {
          plain: label('Pay table', { size: [210, 34], fontSize: 24, pin: 'center', shownIn: ['Plain'] }),
          golden: label('Golden pays!', {
            size: [210, 34],
            fontSize: 26,
            color: 'gold',
            pin: 'center',
            shownIn: ['Golden'],
          }),
        }).with({ size: [210, 36] }),
        payRows: series(
          'payRow_{0}',
          5,
          timed(
            { Idle: 0, Win: 600, Hide: 0 },
            {
              nodes: {
                light: picture('tile', {
                  tint: 'gold',
                  size: [216, 58],
                  at: [0, 0],
                  shownIn: ['Win'],
                  motion: 'blink',
                }),
                firstIcon: symbol(36, { at: [8, 11] }),
                secondIcon: symbol(36, { at: [46, 11] }),
                thirdIcon: symbol(36, { at: [84, 11] }),
                payText: text('20,000', { size: [86, 34], fontSize: 22, at: [126, 12] }),
              },
            },
          ).with({ size: [216, 58] }),
        ),
      },
    ),
    awMachine: timed(
      { Default: 0, GoWold: awmDurations.goWild, ZoomOut: 400 },
      {
        events: { start_counter: 'ZoomOut' },
        nodes: {
          frame: picture('card', { size: [reelsSize[0] + 28, reelsSize[1] + 28], pin: 'center' }),
          goldenFrame: picture('card', {
            tint: 'gold',
            size: [reelsSize[0] + 28, reelsSize[1] + 28],
            pin: 'center',
            shownIn: ['GoWold'],
          }),
          backs: picture('field', { size: reelsSize, pin: 'center' }),
          reelList: series('reel_{0}', 3, holder(width, shownCount * cell).with({ look: 'none', at: [0, 24] })),
          winLine: picture('tile', { tint: 'gold', size: [reelsSize[0], cell], pin: 'center', opacity: 0.25 }),
          bgSparkle: timed(
            { Default: 0, Win: 600 },
            { nodes: { glitter: sparks({ size: reelsSize, pin: 'center', shownIn: ['Win'] }) } },
          ).with({ size: reelsSize, pin: 'center', overlaps: true }),
        },
      },
    ).with({ size: [reelsSize[0] + 28, reelsSize[1] + 28], at: [278, 44] }),
    winNum: timed(
      { Default: 0, WinNum: 300 },
      {
        nodes: {
          win: box(
            { size: [300, 56], pin: 'center', shownIn: ['WinNum'] },
            { prize: amount('coin', 'winText', text('20,000', { size: [190, 52], fontSize: 42, color: 'gold' })) },
          ),
          promise: label('Every spin wins!', { size: [300, 40], fontSize: 26, pin: 'center', shownIn: ['Default'] }),
        },
      },
    ).with({ size: [300, 56], at: [358, 398] }),
    serena: timed(
      { Off: 0, Speed2: 300 },
      {
        nodes: {
          rays: turningRays(210, { shownIn: ['Speed2'] }),
          fairy: thing('woman fairy', 130, { pin: 'center', motion: 'float' }),
        },
      },
    ).with({ size: [180, 140], at: [792, 34], overlaps: true }),
    totalWin: wild
      .containing({
        plate: picture('pill', { size: [200, 70], at: [0, 0] }),
        goldenPlate: picture('pill', { size: [200, 70], at: [0, 0], tint: 'gold', shownIn: ['GoWold'] }),
        words: label('Total win', { size: [190, 22], fontSize: 17, at: [5, 6] }),
        totalWinText: text('0', { size: [190, 36], fontSize: 30, color: 'text', at: [5, 28] }),
      })
      .with({ size: [200, 70], at: [782, 184] }),
    coinToken: timed(
      { Full: 0, SPIN_1: 300, SPIN_2: 300, SPIN_3: 300 },
      {
        nodes: {
          coins: row(
            { size: [160, 46], pin: 'center', gap: 8 },
            { first: token(1), second: token(2), third: token(3) },
          ),
        },
      },
    ).with({ size: [160, 46], at: [802, 266] }),
    handle: timed(
      { Idle: 0, Pull: 450 },
      { nodes: { lever: thing('joystick', 50, { pin: 'center', motion: 'shake', movesIn: ['Pull'] }) } },
    ).with({ size: [50, 50], at: [932, 326] }),
    fastStates: states(['Off', 'On'], {
      fastBtn: button().with({ size: [134, 46], label: 'Fast', at: [0, 0] }),
      light: thing('high voltage', 28, { at: [100, 9], shownIn: ['On'], motion: 'pulse' }),
    }).with({ size: [134, 46], at: [786, 328] }),
    startBtn: button('Up', 'Dis').with({ size: [200, 72], fontSize: 36, label: 'SPIN', tint: 'go', at: [782, 388] }),
    reelSpinSound: sound(),
    reelStopSound: sound(),
    goldenReelStopSound: sound(),
    closeBtn: button(),
  },
});

export const awmReel = scene({
  path: 'CollectiblesAlwaysWinMachine/AwmBonus/reel.object',
  max: 3,
  size: [width, shownCount * cell],
  nodes: {
    window: clipped(width, shownCount * cell).containing({
      strip: container({
        iconHolders: series('iconHolder_{0}', iconCount, holder(width, cell).with({ look: 'none', at: [0, 0] })),
      }).with({ size: [width, iconCount * cell], at: [0, 0], overlaps: true }),
    }),
  },
});

export const awmIcons = scene({
  path: 'CollectiblesAlwaysWinMachine/AwmBonus/icons.object',
  max: 3,
  size: [width, cell],
  nodes: { icons: series('icon_{0}', iconCount, symbol(84, { at: [(width - 84) / 2, (cell - 84) / 2] })) },
});

export const awmTotalWin = scene({
  path: 'CollectiblesAlwaysWinMachine/TotalWin/popup.object',
  root: 'popup',
  title: 'Total Win',
  nodes: {
    body: column(
      { gap: 16 },
      {
        party: celebration('YOU WON'),
        prize: amount('coin', 'totalText', text('150,000', { size: [260, 70], fontSize: 58, color: 'gold' })),
        collectBtn: button().with({ size: [240, 62], fontSize: 30, tint: 'go' }),
      },
    ),
  },
});
