import { picture, scene, sparks, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { marketPopup } from '../common/bonuses/Market.scene';

const drops = featureIconsScene({ cash: [12], priceTextName: 'value_txt' });
const { icon_13, anim_13 } = featureIconsScene({ cash: [13], priceTextName: 'amount' }).nodes;
/** Drops show how many they are, and pigs what they hold. */
export const slot925Icons = scene({ ...drops, nodes: { ...drops.nodes, icon_13: icon_13!, anim_13: anim_13! } });

const card = { size: [104, 140], at: [962, 166] } as const;
const pig = (index: number) =>
  timed(
    { hide: 0, show: 0, disappear: 600 },
    {
      nodes: {
        [`glow ${index}`]: picture('glow', { size: [200, 180], pin: 'center', tint: 'gold', shownIn: ['disappear'] }),
        [`pig ${index}`]: thing('pig face', 112, {
          pin: 'center',
          shownIn: ['show', 'disappear'],
          motion: 'pulse',
          movesIn: ['disappear'],
        }),
        [`coins ${index}`]: sparks({ size: [150, 132], pin: 'center', shownIn: ['disappear'] }),
      },
    },
  ).with({ size: [150, 132], at: [0, 0], flow: 'stack' });

export const slot925Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    fly_target: timed(
      { default: 0, blink: 400 },
      {
        nodes: {
          barrel: picture('window', { size: card.size, at: [0, 0] }),
          water: thing('droplet', 76, { at: [14, 12], motion: 'pulse', movesIn: ['blink'] }),
          drops_txt: text('0', { size: [92, 40], at: [6, 92], fontSize: 32, color: 'gold' }),
        },
      },
    ).with(card),
    jackpot_blick: timed(
      { default: 0, show: 700 },
      { nodes: { splash: sparks({ size: card.size, at: [0, 0], shownIn: ['show'] }) } },
    ).with({
      ...card,
      briefly: ['show'],
    }),
    fly_holder: states(['default'], {
      ...Object.fromEntries([0, 1, 2, 3].map((index) => [`pig_${index}`, pig(index)])),
    }).with(reelsBox),
    bingo_fly_object: timed(
      { idle: 0, fly: 600 },
      {
        nodes: {
          drop: thing('droplet', 96, { pin: 'center' }),
          value_txt: text('2', { size: [80, 40], pin: 'bottom', fontSize: 32, color: 'gold' }),
        },
      },
    ).with({ size: [110, 110], at: [0, 0], flow: 'stack' }),
    market_holder: overReels,
    sound_feature: states(['default', 'respin_start', 'collision', 'move']).with({ size: [1, 1], at: [0, 0] }),
  },
});

export const marketScene = marketPopup({
  sign: 'FRESH CROPS',
  goods: ['eggplant', 'ear of corn', 'tomato'],
  back: 'seedling',
  currency: 'droplet',
  basket: 'basket',
  hint: 'Buy the cards with your drops. A full basket pays the rest of the pot!',
});
