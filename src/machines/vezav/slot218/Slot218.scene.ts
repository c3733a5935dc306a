import {
  container,
  holder,
  label,
  type NodeContract,
  picture,
  scene,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { Slot218Constants } from './Slot218Constants';

const { GOLDEN_EGG_IDS, COLOR_EGG_IDS, EMPTY_ICON } = Slot218Constants;

export const slot218Icons = featureIconsScene({
  ids: [...COLOR_EGG_IDS, EMPTY_ICON],
  cash: GOLDEN_EGG_IDS,
  empty: [EMPTY_ICON],
  priceTextName: 'coin_txt',
});

/** In the order of their ids. */
const colorEggs = ['red egg', 'blue egg', 'green egg', 'white egg', 'violet egg'];
const reels = [0, 1, 2, 3, 4];

/** A place for each colour. It lights up when an egg of the colour has come down on a reel. */
const colorEgg = (color: number): [string, NodeContract] => [
  `color_${color}`,
  states(['default', 'found'], {
    [`missing ${color}`]: thing(colorEggs[color]!, 34, { at: [0, 0], opacity: 0.3, shownIn: ['default'] }),
    [`light ${color}`]: picture('glow', { size: [50, 50], at: [-8, -8], tint: 'gold', shownIn: ['found'] }),
    [`found ${color}`]: thing(colorEggs[color]!, 34, { at: [0, 0], shownIn: ['found'], motion: 'springIn' }),
  }).with({ size: [34, 34], at: [(color < 3 ? 8 : 25) + 34 * (color % 3), 34 + 36 * Math.floor(color / 3)] }),
];
const types = reels.flatMap((color) => reels.map((reel) => [`type_${color}_reel_${reel}`, 400] as const));

export const slot218Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    eggs_field: holder(...reelsBox.size).with({ ...reelsBox, overlaps: true }),
    color_eggs: timed(
      { default: 0, ...Object.fromEntries(types) },
      {
        nodes: {
          card: picture('window', { size: [118, 142], at: [0, 0] }),
          jackpot: label('JACKPOT', { size: [104, 22], at: [7, 8], fontSize: 18, color: 'gold' }),
          ...Object.fromEntries(reels.map(colorEgg)),
          jackpot_txt: text('3,000', { size: [104, 28], at: [7, 108], fontSize: 23, color: 'gold' }),
          glitter: sparks({ size: [118, 142], at: [0, 0], shownIn: types.map(([type]) => type) }),
        },
      },
    ).with({ size: [118, 142], at: [958, 166] }),
    basket: timed(
      { default: 0, add: 400 },
      {
        nodes: {
          basket_card: picture('window', { size: [118, 116], at: [0, 0] }),
          basket_picture: thing('basket', 52, { at: [33, 4], motion: 'shake', movesIn: ['add'] }),
          basket_words: label('Golden eggs', { size: [106, 22], at: [6, 56], fontSize: 16 }),
          meter_txt: text('0', { size: [106, 30], at: [6, 76], fontSize: 25, color: 'gold' }),
        },
      },
    ).with({ size: [118, 116], at: [958, 318] }),
    golden_egg: states(['default', 'egg_flight_gold'], {
      flying: thing('golden egg', 70, { at: [0, 0], shownIn: ['egg_flight_gold'] }),
    }).with({ size: [70, 70], at: reelsBox.at, overlaps: true }),
    egg_sounds: container({
      coin_egg_awarded: sound(),
      jackpot_egg_awarded: sound(),
      color_egg_collected: sound(),
    }),
    ...infoTooltip('Six eggs start re-spins. They fall row by row, and golden ones pay when they drop out!', {
      about: 'golden egg',
    }),
  },
});

const eggIds = [...COLOR_EGG_IDS, ...GOLDEN_EGG_IDS];
export const frameOfEgg = (iconId: number) => eggIds.indexOf(iconId);

export const eggScene = scene({
  path: 'slot/eggs/egg.object',
  root: 'control',
  max: 15,
  size: [150, 132],
  flow: 'stack',
  states: { default: 0, grow: 650, collect: 350 },
  nodes: {
    back: picture({ of: 'machine cell' }, { size: [144, 132], pin: 'center' }),
    light: picture('glow', { size: [190, 170], pin: 'center', tint: 'gold', shownIn: ['grow', 'collect'] }),
    egg: sprite(
      { of: eggIds.map((id) => `machine symbol ${id}`) },
      {
        size: [118, 108],
        pin: 'top',
        motion: 'springIn',
        movesIn: ['grow'],
      },
    ),
    coin_txt: text('', { size: [130, 30], pin: 'bottom', at: [0, 2], fontSize: 27, color: 'gold' }),
    stars: sparks({ size: [150, 132], pin: 'center', shownIn: ['grow', 'collect'] }),
  },
});
