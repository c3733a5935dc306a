import {
  button,
  column,
  label,
  type NodeContracts,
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
import { thing } from '#engine/scene/pieces';
import { jackpotPanel, jackpotPopup } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';

export const slot125Jackpots = ['mini', 'minor', 'major', 'mega'] as const;
const treasures = ['coin', 'ring', 'gem stone', 'crown'];

const strip = { size: [776, 50], at: [180, 61] } as const;
const cell = [76, 62] as const;

/** A rock that breaks and shows its treasure when the bet reaches its level. */
const denomination = (name: string, index: number): NodeContracts => ({
  [`denomination_icon_${index}`]: states(['dimmed', 'active'], {
    [`plate ${index}`]: picture('tile', { size: cell, at: [0, 0], tint: 'night' }),
    [`lit plate ${index}`]: picture('tile', { size: cell, at: [0, 0], tint: 'gold', shownIn: ['active'] }),
    [`denomination_symbol_${index}`]: states(['rock', 'treasure'], {
      [`rock ${index}`]: thing('rock', 34, { at: [0, 0], shownIn: ['rock'] }),
      [`treasure ${index}`]: thing(treasures[index]!, 34, { at: [0, 0], shownIn: ['treasure'] }),
    }).with({ size: [34, 34], at: [2, 4], flow: 'stack' }),
    [`name ${index}`]: label(name.toUpperCase(), { size: [38, 20], at: [36, 12], fontSize: 11 }),
    [`denomination_txt_${index}`]: text('Bet 200', { size: [72, 22], at: [2, 39], fontSize: 13 }),
    [`denomination_effect_${index}`]: timed(
      { hide: 0, show: 900 },
      { nodes: { [`sparks ${index}`]: sparks({ size: cell, at: [0, 0], shownIn: ['show'] }) } },
    ).with({ size: cell, at: [0, 0], briefly: ['show'] }),
  }).with({ size: cell, at: [960, 170 + 66 * index], flow: 'stack' }),
});

const { title, jackpot_panel } = jackpotPanel(slot125Jackpots);

export const slot125Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title,
    jackpot_holder: states(['default', 'default_fs'], {
      gold: picture('glow', {
        size: [900, 130],
        pin: 'center',
        tint: 'gold',
        motion: 'pulse',
        shownIn: ['default_fs'],
      }),
      jackpot_panel: jackpot_panel.with({ at: [0, 0] }),
    }).with({ ...strip, flow: 'stack' }),
    icons1: overReels,
    anim_icons1: overReels,
    denominations: picture('window', { size: [84, 324], at: [956, 164] }),
    ...Object.assign({}, ...slot125Jackpots.map(denomination)),
    btn_denominations: button('Up', 'Dis').with({ label: 'Levels', size: [76, 44], fontSize: 16, at: [960, 438] }),
    btn_rocks: button().with({
      look: 'none',
      label: '',
      size: [76, 260],
      padding: 0,
      at: [960, 170],
      overlaps: true,
    }),
    ...infoTooltip('Any spin may win one of the pots above the reels. A higher bet plays for more of them!', {
      about: 'crown',
    }),
  },
});

export const slot125Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { denominations: series('denomination_{0}', slot125Jackpots.length, sound()) },
});

export const slot125JackpotPopup = scene({
  ...jackpotPopup,
  nodes: {
    ...jackpotPopup.nodes,
    reason: label('Any spin may win one of the pots, and this one did!', {
      look: 'field',
      size: [620, 38],
      fontSize: 22,
      pin: 'center',
      at: [0, 240],
    }),
  },
});

const line = { gap: 12 } as const;
const treasureRow = (name: string, index: number): NodeContracts => ({
  [`jackpot ${index}`]: row(
    { gap: 8 },
    {
      [`treasure of ${index}`]: thing(treasures[index]!, 50),
      [`name of ${index}`]: label(name.toUpperCase(), { size: [90, 50], fontSize: 24 }),
    },
  ),
});

export const denominationsPopup = scene({
  path: 'slot/popups/denominations/scene.object',
  root: 'popup',
  title: 'Jackpot Levels',
  flow: 'column',
  nodes: {
    rule: label('Any spin may win one of these pots. A higher bet plays for more of them, and makes them all grow.', {
      size: [720, 30],
      fontSize: 18,
    }),
    table: row(
      { gap: 18 },
      {
        jackpots: column(line, Object.assign({}, ...slot125Jackpots.map(treasureRow)) as NodeContracts),
        pots: column(line, {
          amounts: series('amount_{0}', 4, text('0', { size: [170, 50], fontSize: 30, color: 'gold' })),
        }),
        prices: column(line, { bets: series('bet_{0}', 4, text('From bet 200', { size: [190, 50], fontSize: 22 })) }),
        choices: column(line, {
          levels: series('level_{0}', 4, button('Up', 'Dis').with({ label: 'Play', size: [120, 50], tint: 'go' })),
        }),
      },
    ),
    closeBtn: button(),
  },
});
