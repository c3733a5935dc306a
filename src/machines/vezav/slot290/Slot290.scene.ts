import {
  button,
  holder,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { celebration, outline, thing, turningRays } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { boardLines, boardReels, slot290Icons as icons, slot290Jackpots } from './Slot290Config';

export const slot290IconsScene = featureIconsScene({
  cash: icons.cash,
  sticky: icons.features,
  ids: [icons.empty],
  empty: [icons.empty],
});

const [width, height] = reelsBox.size;
const [left, top] = reelsBox.at;
const lineHeight = height / boardLines;
export const cellSize = [width / boardReels, lineHeight] as const;
const overLine = (line: number) => ({
  size: [width, lineHeight] as const,
  at: [left, top + line * lineHeight] as const,
});

/** Hides a line of the board until it opens. */
const lock = (line: number) =>
  timed(
    { default: 0, locked: 0, unlocked: 600 },
    {
      nodes: {
        [`plate ${line}`]: picture('tile', {
          size: [width - 6, lineHeight - 4],
          pin: 'center',
          tint: 'night',
          shownIn: ['locked'],
        }),
        [`hint ${line}`]: row(
          { pin: 'center', gap: 10, shownIn: ['locked'] },
          {
            [`lock ${line}`]: thing('locked', 36),
            [`arrows ${line}`]: thing('ladder', 36),
            [`words ${line}`]: label('opens this line', { fontSize: 22, size: [180, 30] }),
          },
        ),
        [`flash ${line}`]: sparks({ size: [width, lineHeight], at: [0, 0], shownIn: ['unlocked'] }),
      },
    },
  ).with({ ...overLine(line), flow: 'stack', briefly: ['unlocked'] });

const card = { size: [116, 112], at: [0, 0] } as const;
/** The states are the colours of the levels. */
const levels = { default: 'night', green: 'go', violet: 'raised', gold: 'gold' } as const;
const faceOf = (state: string, tint: Tint) => picture('tile', { size: [104, 58], at: [6, 46], tint, shownIn: [state] });
export const paytableColors = Object.keys(levels).slice(1);
/** What a full line pays at each level, in total bets. */
export const linePrizes = [0.5, 1, 2, 4];

export const slot290Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot290Jackpots),
    ...Object.fromEntries(
      ['icons', 'anim_icons'].flatMap((name) =>
        Array.from({ length: boardLines }, (_, line) => [
          `${name}${line + 1}`,
          holder(...overLine(line).size).with(overLine(line)),
        ]),
      ),
    ),
    cash_holder: holder(width, height).with(reelsBox),
    jackpot_holder: holder(width, height).with(reelsBox),
    feature_holder: holder(width, height).with(reelsBox),
    line_lock_3: lock(3),
    line_lock_4: lock(4),
    board_frame: states(['default', 'open'], {
      rim: outline([776, 428], 'gold', { at: [0, 0], shownIn: ['open'] }),
    }).with({
      size: [776, 428],
      at: [180, 110],
    }),
    paytable_rs: states(['default', 'green', 'violet', 'gold'], {
      card: picture('window', card),
      title: label('FULL LINE', { size: [104, 20], at: [6, 8], fontSize: 17 }),
      title2: label('pays bets', { size: [104, 18], at: [6, 26], fontSize: 14 }),
      ...Object.fromEntries(Object.entries(levels).map(([state, tint]) => [`face ${state}`, faceOf(state, tint)])),
      ...Object.fromEntries(
        Object.keys(levels).map((state, level) => [
          `prize ${state}`,
          picture({ words: `x${linePrizes[level]}` }, { size: [90, 48], at: [13, 51], shownIn: [state] }),
        ]),
      ),
    }).with({ size: card.size, at: [960, 140] }),
    character: timed(
      { idle: 0, cheer: 900, point: 700 },
      {
        nodes: {
          halo: picture('glow', { size: [150, 150], pin: 'center', tint: 'gold', shownIn: ['cheer', 'point'] }),
          croupier: thing('person in tuxedo', 100, { pin: 'center', motion: 'pulse', movesIn: ['cheer', 'point'] }),
        },
      },
    ).with({ size: [116, 104], at: [960, 254], flow: 'stack' }),
    feature_bet_btn: button('default', 'raised')
      .with({ label: '', size: [112, 116], at: [962, 360], flow: 'column', gap: 2, tint: 'raised' })
      .containing({
        betWords: label('More features', { size: [100, 18], fontSize: 14 }),
        betArt: thing('ladder', 44),
        bet_factor_txt: text('Bet x1', { size: [96, 26], fontSize: 20, color: 'gold' }),
      }),
    cheer_sound: sound(),
    fs_counter: freeSpinsPanel('count_txt'),
    rs_trasition_states: timed(
      { default: 0, show: 1300 },
      {
        nodes: {
          rays: turningRays(620, { shownIn: ['show'] }),
          words: celebration('FILL THE LINES!', { pin: 'center', shownIn: ['show'] }),
        },
      },
    ).with({ ...reelsBox, flow: 'stack', briefly: ['show'], overlaps: true }),
    wheel_call: timed(
      { default: 0, show: 1200 },
      { nodes: { call: celebration('WHEEL BONUS!', { pin: 'center', shownIn: ['show'] }) } },
    ).with({ ...reelsBox, flow: 'stack', briefly: ['show'], overlaps: true }),
    ...infoTooltip('Six coins start the re-spins. Fill whole lines, and let ladders open new ones!', {
      buttonId: 'tooltip_btn',
      about: 'coin',
    }),
  },
});

export const slot290Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { clicks: series('stop_click_{0}', 3, sound(), 1) },
});

const cell = { root: 'control', size: cellSize, flow: 'stack' } as const;
const back = picture({ of: 'machine cell' }, { size: [146, lineHeight - 3], pin: 'center' });

/** A coin that stays on the board, with what it is worth. */
export const cashIconScene = scene({
  ...cell,
  path: 'slot/icons_rs/cash_icon.object',
  max: boardLines * boardReels,
  states: { default: 0, trigger: 500, glint: 400 },
  briefly: ['trigger', 'glint'],
  nodes: {
    back,
    face: states(['coin', 'last'], {
      coin: thing('coin', 58, { at: [4, 10], shownIn: ['coin'] }),
      bag: thing('money bag', 58, { at: [4, 10], shownIn: ['last'] }),
    }).with({ size: cellSize, at: [0, 0], motion: 'pulse', movesIn: ['trigger'] }),
    price_txt: text('1,000', { size: [82, 34], at: [63, 22], fontSize: 25, color: 'gold' }),
    shine: sparks({ size: [140, 74], pin: 'center', shownIn: ['trigger', 'glint'] }),
  },
});

const potTints: Record<string, Tint> = { mini: 'go', minor: 'sky', major: 'accent' };
/** A jackpot that was won on the board. The coin below it joins it. */
export const jackpotIconScene = scene({
  ...cell,
  path: 'slot/icons_rs/jackpot_icon.object',
  max: 6,
  states: { default: 0, land: 700, trigger: 700 },
  briefly: ['land', 'trigger'],
  nodes: {
    back,
    pot: states(
      slot290Jackpots,
      Object.fromEntries(
        slot290Jackpots.flatMap((name) => [
          [`${name}Plate`, picture('tile', { size: [142, 74], at: [4, 3], tint: potTints[name], shownIn: [name] })],
          [`${name}Words`, label(name.toUpperCase(), { size: [130, 34], at: [10, 8], fontSize: 28, shownIn: [name] })],
        ]),
      ) as {},
    ).with({ size: cellSize, at: [0, 0], motion: 'pulse', movesIn: ['land', 'trigger'] }),
    cash_txt: text(' ', { size: [130, 28], at: [10, 44], fontSize: 22, color: 'gold' }),
    shine: sparks({ size: [140, 74], pin: 'center', shownIn: ['land', 'trigger'] }),
  },
});

const featureArt = {
  Payouts: 'chart increasing',
  JackpotWheelBonus: 'ferris wheel',
  ExpandSlot: 'ladder',
  UpgradeIcons: 'up arrow',
};
export const featureTriggerScene = scene({
  ...cell,
  path: 'slot/icons_rs/feature_trigger_icon.object',
  max: 32,
  states: { idle: 0, anticipation: 900 },
  nodes: {
    back,
    halo: picture('glow', {
      size: [170, 110],
      pin: 'center',
      tint: 'gold',
      shownIn: ['anticipation'],
      motion: 'pulse',
    }),
    kind: states(
      ['Payouts', 'JackpotWheelBonus', 'ExpandSlot', 'UpgradeIcons'],
      Object.fromEntries(
        Object.entries(featureArt).map(([name, of]) => [
          `art of ${name}`,
          thing(of, 66, { pin: 'center', shownIn: [name] }),
        ]),
      ) as {},
    ).with({ size: cellSize, at: [0, 0], flow: 'stack', motion: 'pulse', movesIn: ['anticipation'] }),
  },
});

/** By kind, width and height in cells, the effect of a win. */
export const winEffects = { cash: [0, 1, 1], jackpot: [1, 1, 1], line: [2, 1, 1] } as const;
export const respinWinScene = scene({
  ...cell,
  path: 'slot/icons_rs/rs_icons_win_{0}_{1}_{2}.object',
  args: Object.values(winEffects),
  max: 53,
  states: { default: 0, win: 450 },
  nodes: {
    glow: picture('glow', { size: [180, 120], pin: 'center', tint: 'gold', opacity: 0.7, shownIn: ['win'] }),
    rim: outline(cellSize, 'gold', { at: [0, 0], shownIn: ['win'] }),
  },
});

/** Tells how many free spins an icon adds. */
export const freeSpinsCountScene = scene({
  ...cell,
  path: 'slot/fs_count.object',
  max: 9,
  size: [150, 132],
  nodes: {
    plate: picture('circle', { size: [104, 104], pin: 'center', tint: 'go', motion: 'springIn' }),
    fs_icon_count: text('+5', { size: [100, 70], pin: 'center', fontSize: 56, color: 'gold' }),
  },
});
export const freeSpinsTriggerScene = scene({
  ...cell,
  path: 'slot/fs_trigger.object',
  max: 3,
  size: [150, 132],
  states: { default: 0, anim: 800 },
  nodes: {
    rays: turningRays(220, { shownIn: ['anim'] }),
    stars: sparks({ size: [150, 132], pin: 'center', shownIn: ['anim'] }),
  },
});
