import { button, label, picture, scene, sound, sparks, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { featureBetJackpots } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import {
  cloverPlaceholder,
  coinIcons,
  jackpotIcons,
  Slot262IconsConfig,
  Slot262JackpotPanelConfig,
  Slot262MultipliersConfig,
} from './Slot262Config';

const multipliers = new Slot262MultipliersConfig();
const inactive = multipliers.regularInactiveMultiplierIcons;
const empty = [...new Slot262IconsConfig().respinIconsIds, ...inactive];

export const slot262Icons = featureIconsScene({
  cash: coinIcons,
  sticky: jackpotIcons,
  ids: [...multipliers.regularActiveMultiplierIcons, ...empty, multipliers.multiplierSubstituteIcon, cloverPlaceholder],
  empty,
});

const plate = { size: [142, 46], at: [0, 0] } as const;
const lit = ['default', 'raise', 'reset'];
/** Stands over its reel. */
const multiplier = (reel: number) =>
  timed(
    { default: 0, locked: 0, raise: 700, reset: 700 },
    {
      nodes: {
        open: picture('tile', { ...plate, tint: 'go', shownIn: lit, motion: 'pulse', movesIn: ['raise', 'reset'] }),
        closed: picture('tile', { ...plate, tint: 'night', shownIn: ['locked'] }),
        clover: thing('four leaf clover', 38, { at: [12, 4], shownIn: lit }),
        lock: thing('locked', 30, { at: [56, 8], shownIn: ['locked'] }),
        value_txt: text('x1', { size: [76, 42], at: [56, 2], fontSize: 32, color: 'gold', shownIn: lit }),
        stars: sparks({ ...plate, shownIn: ['raise', 'reset'] }),
      },
    },
  ).with({ size: plate.size, at: [reelsBox.at[0] + 150 * reel + 4, 62], briefly: ['raise', 'reset'] });

export const slot262Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    jackpot: featureBetJackpots(new Slot262JackpotPanelConfig()).jackpot.with({ at: [964, 140] }),
    ...Object.fromEntries([0, 1, 2, 3, 4].map((reel) => [`multiplier_${reel}`, multiplier(reel)])),
    icons1: overReels,
    anim_icons1: overReels,
    clover_holder: overReels,
    feature_bet_btn: button('default', 'raised')
      .with({ label: '', size: [108, 88], at: [964, 411], flow: 'column', gap: 0, padding: 2, tint: 'raised' })
      .containing({
        betWords: label('Open reels', { fontSize: 17 }),
        betClover: thing('four leaf clover', 32),
        bet_factor_txt: text('Bet x1', { size: [96, 26], fontSize: 20, color: 'gold' }),
      }),
    ...infoTooltip('Clovers multiply the coins on their reel until free spins end. A higher bet opens more reels!', {
      about: 'four leaf clover',
    }),
  },
});

export const cloverFlyScene = scene({
  path: 'slot/clover_fly.object',
  root: 'control',
  size: [110, 110],
  flow: 'stack',
  max: 15,
  states: { default: 0, anim_fly: 700, anim_win: 500 },
  nodes: {
    glow: picture('glow', { size: [170, 170], pin: 'center', tint: 'gold', opacity: 0.6 }),
    clover: thing('four leaf clover', 96, { pin: 'center', motion: 'pulse', movesIn: ['anim_fly'] }),
    stars: sparks({ size: [110, 110], pin: 'center', shownIn: ['anim_win'] }),
  },
});

export const slot262Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { multiplier_reset_sound: sound(), clover_fly_sound: sound() },
});
