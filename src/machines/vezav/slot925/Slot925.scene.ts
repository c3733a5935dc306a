import {
  box,
  button,
  container,
  holder,
  label,
  type NodeContract,
  picture,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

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
    market_holder: holder(...reelsBox.size).with(reelsBox),
    sound_feature: states(['default', 'respin_start', 'collision', 'move']).with({ size: [1, 1], at: [0, 0] }),
  },
});

const vegetables = ['eggplant', 'ear of corn', 'tomato'] as const;

/** Its cover hides the vegetable until the card is sold. */
const stall = (index: number): [string, NodeContract] => [
  `card_${index}`,
  button('Up', 'Dis')
    .with({ size: [190, 196], look: 'tile', tint: 'raised' })
    .containing({
      [`rays ${index}`]: turningRays(128, { at: [0, -24] }),
      [`vegetable ${index}`]: thing(vegetables[index]!, 108, { at: [41, 20] }),
      [`cover ${index}`]: container({
        [`back ${index}`]: picture('tile', { size: [174, 136], at: [0, 0], tint: 'panel' }),
        [`seed ${index}`]: thing('seedling', 92, { at: [41, 20] }),
      }).with({ id: 'card_side', size: [174, 136], at: [8, 8] }),
      [`bounds ${index}`]: holder(108, 108).with({ id: 'card_bounds', at: [41, 20] }),
      [`price ${index}`]: row(
        { size: [174, 40], at: [8, 148], gap: 4 },
        {
          [`drop ${index}`]: thing('droplet', 30),
          [`price text ${index}`]: text('3', { id: 'card_gem_txt', size: [50, 34], fontSize: 28 }),
        },
      ),
    }),
];

const stock = (name: 'eggplant' | 'corn' | 'tomato', of: string) =>
  row(
    { look: 'pill', size: [92, 36], gap: 2 },
    {
      [`its ${name}`]: thing(of, 28),
      [`num_${name}`]: text('0', { size: [40, 28], fontSize: 22 }),
    },
  );

const sum = (of: string, length: number, at: [number, number], width: number, state: string) =>
  timed(
    { default: 0, [state]: length },
    {
      nodes: {
        [`plate of ${of}`]: row(
          { look: 'pill', size: [width, 44], at: [0, 0], gap: 4, motion: 'pulse', movesIn: [state] },
          {
            [`picture of ${of}`]: thing(of, 34),
            [`value of ${of}`]: text('0', { id: 'txt_value', size: [width - 60, 34], fontSize: 26, color: 'gold' }),
          },
        ),
      },
    },
  ).with({ size: [width, 44], at });

export const marketScene = scene({
  path: 'slot/market/scene.object',
  root: 'control',
  size: reelsBox.size,
  states: { Hide: 0, Show: 300 },
  nodes: {
    ground: picture('window', { size: reelsBox.size, at: [0, 0] }),
    sign: picture({ words: 'FRESH CROPS' }, { size: [300, 64], at: [225, 6] }),
    header: container({
      eggplants: stock('eggplant', 'eggplant'),
      corn: stock('corn', 'ear of corn'),
      tomatoes: stock('tomato', 'tomato'),
    }).with({ size: [300, 40], at: [20, 74], flow: 'row', gap: 8 }),
    drops: sum('droplet', 400, [360, 72], 130, 'win'),
    fly_target: sum('coin', 400, [510, 72], 220, 'update'),
    stalls: box(
      { size: [610, 200], at: [20, 126], flow: 'row', gap: 12, padding: 0 },
      Object.fromEntries([0, 1, 2].map(stall)),
    ),
    basket: timed(
      { idle: 0, won: 900 },
      {
        nodes: {
          shine: turningRays(120, { at: [0, -24], shownIn: ['won'] }),
          full: thing('basket', 84, { at: [8, 16], motion: 'pulse', movesIn: ['won'] }),
          num_eggplant_left: text('3', {
            id: 'num_eggplant',
            size: [90, 36],
            at: [5, 106],
            fontSize: 26,
            color: 'gold',
          }),
          words: label('to go', { size: [90, 24], at: [5, 138], fontSize: 17 }),
        },
      },
    ).with({ size: [100, 170], at: [636, 140], briefly: ['won'] }),
    hint: label('Buy the cards with your drops. A full basket pays the rest of the pot!', {
      size: [700, 34],
      at: [25, 340],
      fontSize: 20,
    }),
    fly_holder: states(['default'], {
      gift: timed({ idle: 0, show: 450 }, { nodes: { money: thing('money bag', 70, { pin: 'center' }) } }).with({
        size: [80, 80],
        at: [0, 0],
        flow: 'stack',
      }),
    }).with({ size: reelsBox.size, at: [0, 0] }),
  },
});
