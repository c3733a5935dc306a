import { box, holder, label, picture, row, scene, sparks, states, text } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { freeSpinsScene, spinsWonPopup, winPopup } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { cashIcons, cell, jackpotNames, prizeIcons } from './Slot320Config';

export const slot320Icons = featureIconsScene({ cash: cashIcons, sticky: prizeIcons });

const reelWidth = 96;
const reelHeight = 252;
/** The card of the bonus reel has room between the missions and the button of the tooltip. */
const card = { size: [106, 362], at: [960, 138] } as const;
const bonusReel = { size: [reelWidth, reelHeight], at: [card.at[0] + 5, card.at[1] + 42] } as const;
const line = (y: number) => picture('flat', { size: [reelWidth, 5], at: [5, y], tint: 'gold' });

const anticipator = (reel: number) =>
  states(['default', 'show'], {
    [`light ${reel}`]: outline([150, 396], 'gold', { at: [0, 0], shownIn: ['show'], motion: 'blink' }),
  }).with({ id: `reel_${reel}`, size: [150, 396], at: [reelsBox.at[0] + 150 * reel, reelsBox.at[1]] });

export const slot320Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpotNames),
    bonus_reel: states(['default', 'win'], {
      shine: picture('glow', { size: [240, 520], pin: 'center', tint: 'gold', shownIn: ['win'], motion: 'pulse' }),
      card: picture('window', { size: card.size, at: [0, 0] }),
      back: picture('tile', { size: [reelWidth, reelHeight], at: [5, 42], tint: 'night' }),
      words: picture({ words: 'BONUS' }, { size: [96, 34], at: [5, 6] }),
      superWords: label('SUPER IN', { size: [96, 22], at: [5, 297], fontSize: 16 }),
      super_txt: text('4', { size: [96, 34], at: [5, 318], fontSize: 28, color: 'gold' }),
    }).with({ ...card, flow: 'stack' }),
    icons1: holder(reelWidth, reelHeight).with(bonusReel),
    anim_icons1: holder(reelWidth, reelHeight).with(bonusReel),
    bonusLines: box(card, { upperLine: line(42 + reelHeight / 3), lowerLine: line(42 + (2 * reelHeight) / 3) }),
    win_icon_holder: holder(reelWidth, reelHeight).with(bonusReel),
    sticky_holder: overReels,
    ...Object.fromEntries([0, 1, 2, 3, 4].map((reel) => [`anticipator ${reel}`, anticipator(reel)])),
    ...infoTooltip('Six lamps stay for re-spins, and the bonus reel adds a prize. Every fourth series pays double!', {
      about: 'diya lamp',
      buttonId: 'tooltip_btn',
    }),
  },
});

/** Frames a lamp that stays. */
export const lampScene = scene({
  path: 'slot/lamp/scene.object',
  max: 20,
  root: 'control',
  size: cell,
  flow: 'stack',
  states: { default: 0, show: 600, static: 0 },
  nodes: {
    burst: turningRays(190, { shownIn: ['show'] }),
    rim: outline(cell, 'gold', { pin: 'center', shownIn: ['show', 'static'] }),
    lock: thing('locked', 32, { at: [6, 4], shownIn: ['show', 'static'], motion: 'springIn' }),
  },
});

/** Lies over the middle of the bonus reel, and tells what it has won. */
export const prizeIconScene = scene({
  path: 'slot/prize_icon/scene.object',
  root: 'control',
  size: [reelWidth, reelHeight / 3],
  flow: 'stack',
  states: { default: 0, coins: 0, freespins: 0, jackpot: 0 },
  nodes: {
    halo: picture('glow', { size: [190, 160], pin: 'center', tint: 'gold', opacity: 0.5, motion: 'pulse' }),
    plate: row(
      {
        look: 'pill',
        size: [reelWidth + 16, 34],
        pin: 'center',
        at: [0, 34],
        gap: 2,
        padding: 0,
        shownIn: ['coins', 'freespins'],
      },
      {
        prize_txt: text('2,000', { size: [76, 30], fontSize: 24, color: 'gold' }),
        spins: label('spins', { size: [36, 22], fontSize: 14, shownIn: ['freespins'] }),
      },
    ),
  },
});

export const scatterAnimScene = scene({
  path: 'slot/scatter_anim/scene.object',
  max: 4,
  root: 'control',
  size: cell,
  flow: 'stack',
  states: { default: 0, show: 1100 },
  nodes: {
    rays: turningRays(230, { shownIn: ['show'] }),
    flower: thing('lotus', 130, { pin: 'center', shownIn: ['show'], motion: 'springIn' }),
    drops: sparks({ size: cell, pin: 'center', shownIn: ['show'] }),
  },
});

/** Shows which way a reel is about to move. */
export const nudgeScene = scene({
  path: 'slot/nudge/scene.object',
  max: 5,
  root: 'control',
  size: [150, 396],
  flow: 'stack',
  states: { default: 0, up: 700, down: 700 },
  nodes: {
    upArrow: thing('up arrow', 90, { pin: 'center', shownIn: ['up'], motion: 'pulse' }),
    downArrow: thing('down arrow', 90, { pin: 'center', shownIn: ['down'], motion: 'pulse' }),
  },
});

const double = { size: [300, 80], pin: 'center', at: [0, -190], motion: 'springIn' } as const;

const start = spinsWonPopup('slot/popups/respins/start.object', 'RE-SPINS', 're-spins', ['mode_0', 'mode_1', 'mode_2']);
export const slot320ReSpinsStartScene = scene({
  ...start,
  nodes: { ...start.nodes, superWords: picture({ words: 'SUPER' }, { ...double, shownIn: ['mode_1'] }) },
});
const end = winPopup('slot/popups/respins/end.object', 'TOTAL WIN', ['respins', 'respins_double']);
export const slot320ReSpinsEndScene = scene({
  ...end,
  nodes: { ...end.nodes, doubleWords: picture({ words: 'DOUBLE' }, { ...double, shownIn: ['respins_double'] }) },
});
const freeSpinsOf = freeSpinsScene('slot/popups/freespins/scene.object', ['freespins_double']);
export const slot320FreeSpinsScene = scene({
  ...freeSpinsOf,
  nodes: {
    ...freeSpinsOf.nodes,
    doubleWords: picture({ words: 'DOUBLE' }, { ...double, shownIn: ['freespins_double'] }),
  },
});
