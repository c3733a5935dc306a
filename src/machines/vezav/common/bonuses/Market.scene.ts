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
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { reelsBox } from '../../../framework/screen/scene/Slot.scene';

export interface MarketLook {
  readonly sign: string;
  /** What the three cards hide until they are sold. */
  readonly goods: readonly [string, string, string];
  /** The back of a card. */
  readonly back: string;
  readonly currency: string;
  readonly basket: string;
  readonly hint: string;
}

/** Its cover hides the vegetable until the card is sold. */
const stall = ({ goods, back, currency }: MarketLook, index: number): [string, NodeContract] => [
  `card_${index}`,
  button('Up', 'Dis')
    .with({ size: [190, 196], look: 'tile', tint: 'raised' })
    .containing({
      [`rays ${index}`]: turningRays(128, { at: [0, -24] }),
      [`goods ${index}`]: thing(goods[index]!, 108, { at: [41, 20] }),
      [`cover ${index}`]: container({
        [`back ${index}`]: picture('tile', { size: [174, 136], at: [0, 0], tint: 'panel' }),
        [`seed ${index}`]: thing(back, 92, { at: [41, 20] }),
      }).with({ id: 'card_side', size: [174, 136], at: [8, 8] }),
      [`bounds ${index}`]: holder(108, 108).with({ id: 'card_bounds', at: [41, 20] }),
      [`price ${index}`]: row(
        { size: [174, 40], at: [8, 148], gap: 4 },
        {
          [`drop ${index}`]: thing(currency, 30),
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

/** For `MarketControl`: a machine's own scenes call it once. */
export const marketPopup = (look: MarketLook) =>
  scene({
    path: 'slot/market/scene.object',
    root: 'control',
    size: reelsBox.size,
    states: { Hide: 0, Show: 300 },
    nodes: {
      ground: picture('window', { size: reelsBox.size, at: [0, 0] }),
      sign: picture({ words: look.sign }, { size: [300, 64], at: [225, 6] }),
      header: container({
        eggplants: stock('eggplant', look.goods[0]),
        corn: stock('corn', look.goods[1]),
        tomatoes: stock('tomato', look.goods[2]),
      }).with({ size: [300, 40], at: [20, 74], flow: 'row', gap: 8 }),
      drops: sum(look.currency, 400, [360, 72], 130, 'win'),
      fly_target: sum('coin', 400, [510, 72], 220, 'update'),
      stalls: box(
        { size: [610, 200], at: [20, 126], flow: 'row', gap: 12, padding: 0 },
        Object.fromEntries([0, 1, 2].map((index) => stall(look, index))),
      ),
      basket: timed(
        { idle: 0, won: 900 },
        {
          nodes: {
            shine: turningRays(120, { at: [0, -24], shownIn: ['won'] }),
            full: thing(look.basket, 84, { at: [8, 16], motion: 'pulse', movesIn: ['won'] }),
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
      hint: timed(
        { default: 0, missing: 1500 },
        {
          nodes: {
            usualHint: label(look.hint, { size: [700, 34], at: [0, 0], fontSize: 20, shownIn: ['default'] }),
            missingHint: label('You need more of them for this card', {
              size: [700, 34],
              at: [0, 0],
              fontSize: 22,
              color: 'gold',
              shownIn: ['missing'],
              motion: 'shake',
            }),
          },
        },
      ).with({ size: [700, 34], at: [25, 340], briefly: ['missing'] }),
      fly_holder: states(['default'], {
        gift: timed({ idle: 0, show: 450 }, { nodes: { money: thing('money bag', 70, { pin: 'center' }) } }).with({
          size: [80, 80],
          at: [0, 0],
          flow: 'stack',
        }),
      }).with({ size: reelsBox.size, at: [0, 0] }),
    },
  });
