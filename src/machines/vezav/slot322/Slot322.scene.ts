import { holder, label, picture, scene, sound, sparks, states, text, timed } from '#engine/scene/contract';
import { celebration, outline, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { coinIcons, duplicateInterval, jackpotNames } from './Slot322Config';

const golden = coinIcons.map((icon) => icon + duplicateInterval);

export const slot322Icons = scene({
  ...featureIconsScene({ cash: [...coinIcons, ...golden], ids: [21, 22] }),
  path: 'slot/icons/icons.object',
});

export const slot322Sounds = scene({ path: 'slot/sounds.object', nodes: { wild_sound: sound() } });

const [width, height] = reelsBox.size;
const frame = { size: [776, 428], at: [180, 110] } as const;

export const slot322Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpotNames),
    StickyHolder: holder(width, height).with(reelsBox),
    kite_holder: holder(...frame.size).with({ ...frame, overlaps: true }),
    ...infoTooltip('Three kites bring a prize each. With the dragon they are golden, and it brings one of the pots!', {
      about: 'kite',
    }),
  },
});

const cell = [150, 99] as const;
/** Lies over a kite or a scatter on the reels. */
export const stickyKiteScene = scene({
  path: 'slot/sticky_kite/scene.object',
  max: 20,
  root: 'control',
  size: cell,
  flow: 'stack',
  states: { default: 0, show_0: 900, show_1: 900, scatter: 900 },
  nodes: {
    glow: picture('glow', { size: [190, 140], pin: 'center', tint: 'gold', opacity: 0.5, motion: 'pulse' }),
    rim: outline(cell, 'gold', { pin: 'center', shownIn: ['show_0', 'show_1', 'scatter'] }),
    goldenSparks: sparks({ size: cell, pin: 'center', shownIn: ['show_1', 'scatter'] }),
    prize: states(['hide', 'show'], {
      plate: picture('pill', { size: [136, 38], at: [0, 0], shownIn: ['show'] }),
      prize_txt: text('', { size: [124, 34], at: [6, 2], fontSize: 28, color: 'gold', shownIn: ['show'] }),
    }).with({ size: [136, 38], pin: 'center', at: [0, 28] }),
  },
});

const kite = (index: number) =>
  timed(
    { default: 0, golden: 0, fly: 900, golden_fly: 900 },
    {
      nodes: {
        [`shine ${index}`]: turningRays(230, { shownIn: ['golden', 'golden_fly'] }),
        [`kite ${index}`]: thing('kite', 150, { pin: 'center', motion: 'float' }),
        [`sparks ${index}`]: sparks({ size: [200, 190], pin: 'center', shownIn: ['fly', 'golden_fly'] }),
        [`plate ${index}`]: picture('pill', {
          size: [176, 46],
          pin: 'center',
          at: [0, 86],
          shownIn: ['fly', 'golden_fly'],
        }),
        [`prize ${index}`]: text('', {
          id: 'prize_txt',
          size: [160, 38],
          pin: 'center',
          at: [0, 86],
          fontSize: 30,
          color: 'gold',
          shownIn: ['fly', 'golden_fly'],
        }),
      },
    },
  ).with({ id: `item_${index}`, size: [220, 220], at: [38 + 240 * index, 78], flow: 'stack' });

export const kiteBonusScene = scene({
  path: 'slot/popups/slotkitegame/scene.object',
  root: 'control',
  size: frame.size,
  states: { default: 0 },
  nodes: {
    board: picture('window', { size: frame.size, at: [0, 0] }),
    title: picture({ words: 'KITE GAME' }, { size: [360, 56], at: [208, 12] }),
    ...Object.fromEntries([0, 1, 2].map((index) => [`kite item ${index}`, kite(index)])),
    panel: states(['regular', 'golden'], {
      bar: picture('pill', { size: [420, 64], at: [0, 0] }),
      goldenRim: outline([420, 64], 'gold', { at: [0, 0], shownIn: ['golden'] }),
      coins: thing('money bag', 58, { at: [10, 3] }),
      panel_txt: text('0', { size: [320, 54], at: [76, 5], fontSize: 44, color: 'gold' }),
    }).with({ size: [420, 64], at: [178, 330] }),
    paying: states(['hide', 'show'], {
      payingWords: label('Scatters have paid', { size: [230, 28], at: [0, 0], fontSize: 20 }),
      paying_txt: text('200', { size: [110, 28], at: [234, 0], fontSize: 22, color: 'gold', align: 'left' }),
    }).with({ size: [350, 28], at: [222, 396] }),
    page: timed(
      { default: 0, intro: 1300 },
      { nodes: { words: celebration('KITES UP!', { pin: 'center', shownIn: ['intro'] }) } },
    ).with({ size: frame.size, at: [0, 0], flow: 'stack', briefly: ['intro'], overlaps: true }),
    intro_regular: sound(),
    intro_golden: sound(),
    music_regular: sound(),
    music_golden: sound(),
  },
});
