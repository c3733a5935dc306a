import {
  box,
  button,
  clipped,
  container,
  holder,
  label,
  type NodeContract,
  type NodeContracts,
  picture,
  row,
  scene,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { celebration, outline, shining, thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { prizeWheel } from '../../framework/components/wheels/Wheels.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot184Icons = featureIconsScene({ ids: [16, 17, 18, 19, 39, 40, 42, 43, 44, 45, 46, 47] });

const [left, top] = reelsBox.at;
const reels = [0, 1, 2, 3, 4];

// What hangs over the reels.

const itemSize = [142, 46] as const;
const seen = ['appearance'];
const hanging = (id: string, reel: number, nodes: NodeContracts): [string, NodeContract] => [
  `${id} over ${reel}`,
  timed(
    { default: 0, appearance: 400, disappearance: 200 },
    {
      nodes: {
        [`${id} plate ${reel}`]: row(
          { look: 'pill', size: itemSize, at: [0, 0], gap: 4, padding: 0, shownIn: seen, motion: 'springIn' },
          nodes,
        ),
      },
    },
  ).with({ id, size: itemSize, at: [0, 0] }),
];
const prize = (id: string, reel: number) =>
  hanging(id, reel, {
    [`${id} coin ${reel}`]: thing('coin', 32),
    [`${id} txt ${reel}`]: text('25,000', { id: 'prize_txt', size: [92, 32], fontSize: 26, color: 'gold' }),
  });
const words = (id: string, reel: number, of: string, says: string) =>
  hanging(id, reel, {
    [`${id} picture ${reel}`]: thing(of, 32),
    [`${id} words ${reel}`]: label(says, { size: [92, 30], fontSize: 17 }),
  });
const reelItem = (reel: number): [string, NodeContract] => [
  `reel_${reel}`,
  container(
    Object.fromEntries([
      words('fs', reel, 'glowing star', 'FREE SPINS'),
      words('wheel', reel, 'ferris wheel', 'WHEEL'),
      prize('prize_0', reel),
      prize('prize_1', reel),
    ]),
  ).with({ size: itemSize, at: [4 + 150 * reel, 0] }),
];

// The panel that the collected icons fill.

const card = { size: [112, 314], at: [960, 166] } as const;
const itemHeight = 96;

/** The bar lies below its window, and rises as the item fills. */
const item = (index: number, figure: string, of: string): [string, NodeContract][] => [
  [
    `progress_icon_${index}`,
    timed(
      { default: 0, win: 500 },
      {
        nodes: {
          [`window ${index}`]: clipped(92, 84).containing({
            [`night ${index}`]: picture('tile', { size: [92, 84], at: [0, 0], tint: 'night' }),
            [`anim ${index}`]: timed(
              { default: 0, win: 300 },
              {
                nodes: {
                  [`gold ${index}`]: picture('tile', { size: [92, 84], at: [0, 84], tint: 'gold', opacity: 0.75 }),
                },
              },
            ).with({ id: 'progress_anim', size: [92, 84], at: [0, 0], overlaps: true }),
            [`max ${index}`]: holder(1, 1).with({ id: 'progress_panel_fill_max_holder', at: [0, -84] }),
          }),
          [figure]: states(['state_0', 'state_1'], {
            [`${figure} rays`]: turningRays(80, { shownIn: ['state_1'] }),
            [`${figure} picture`]: thing(of, 62, { pin: 'center', motion: 'pulse', movesIn: ['win'] }),
          }).with({ size: [70, 64], at: [11, 2], overlaps: true }),
          [`count ${index}`]: text('0/3', { id: 'count_txt', size: [50, 22], at: [4, 62], fontSize: 18 }),
          [`padlock_${index}`]: states(['default', 'open'], {
            [`closed ${index}`]: thing('locked', 24, { at: [0, 0], shownIn: ['default'] }),
            [`opened ${index}`]: thing('check mark button', 24, { at: [0, 0], shownIn: ['open'], motion: 'springIn' }),
          }).with({ size: [24, 24], at: [64, 58] }),
          [`destination_${index}`]: holder(2, 2).with({ at: [45, 40] }),
          [`stars ${index}`]: sparks({ size: [92, 84], at: [0, 0], shownIn: ['win'] }),
        },
      },
    ).with({ size: [92, 84], at: [10, 12 + itemHeight * index] }),
  ],
];

const figures = box(
  { size: card.size, at: [0, 0], shownIn: ['default'] },
  Object.fromEntries([...item(0, 'tiger', 'tiger face'), ...item(1, 'ring', 'ring'), ...item(2, 'boy', 'boy')]),
);
const castle = box(
  { size: card.size, at: [0, 0], shownIn: ['state_2'] },
  {
    bar_window: clipped(92, 200)
      .containing({
        bar_night: picture('tile', { size: [92, 200], at: [0, 0], tint: 'night' }),
        progress_bar: container({
          bar_gold: picture('tile', { size: [92, 200], at: [0, 200], tint: 'gold', opacity: 0.75 }),
        }).with({ size: [92, 200], at: [0, 0], overlaps: true }),
        progress_bar_max: holder(1, 1).with({ at: [0, -200] }),
      })
      .with({ at: [10, 12] }),
    progress_icon_3: timed(
      { default: 0, win: 500 },
      {
        nodes: {
          castle_picture: thing('castle', 88, { at: [2, 56], motion: 'pulse', movesIn: ['win'] }),
          castle_stars: sparks({ size: [92, 200], at: [0, 0], shownIn: ['win'] }),
          castle_count: text('0/8', { id: 'count_txt', size: [92, 34], at: [0, 216], fontSize: 28, color: 'gold' }),
          destination_3: holder(2, 2).with({ at: [45, 100] }),
        },
      },
    ).with({ size: [92, 260], at: [10, 12] }),
  },
);

const frameSize = [146, 392] as const;
const frame = (reel: number): [string, NodeContract] => [
  `frame_${reel}`,
  timed(
    { default: 0, anim: 1500 },
    { nodes: { [`edge ${reel}`]: outline(frameSize, 'gold', { at: [0, 0], shownIn: ['anim'] }) } },
  ).with({ size: frameSize, at: [left + 2 + 150 * reel, top + 2], briefly: ['anim'] }),
];

const sky = switchedBackground('background', ['ordinary_spins'], ['free_spins']);
const whole = { size: [1136, 640], at: [0, 0] } as const;

export const slot184Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    background: {
      ...sky,
      nodes: {
        ...sky.nodes,
        stage_sky: states(['state_0', 'state_1', 'state_2'], {
          dusk: picture('flat', { ...whole, tint: { of: 'night sky' }, opacity: 0.35, shownIn: ['state_1'] }),
          dawn: picture('flat', { ...whole, tint: 'gold', opacity: 0.3, shownIn: ['state_2'] }),
        }).with(whole),
      },
    },
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    reel_panel: container(Object.fromEntries(reels.map(reelItem))).with({ size: [750, 46], at: [left, 62] }),
    ...Object.fromEntries(reels.map(frame)),
    progress_panel: timed(
      { default: 0, state_2: 400 },
      { nodes: { card: picture('window', { size: card.size, at: [0, 0] }), figures, castle } },
    ).with(card),
    reel_animation: timed(
      { default: 0, anim: 1500 },
      {
        nodes: {
          burst: turningRays(200, { shownIn: ['anim'] }),
          glitter: sparks({ size: [200, 120], pin: 'center', shownIn: ['anim'] }),
        },
      },
    ).with({ size: [200, 120], at: [left, 30], overlaps: true, briefly: ['anim'] }),
    ...infoTooltip(
      'A lamp wins the prize above its reel. Collect what stands beside the reels to pick a chest of coins!',
      {
        about: 'diya lamp',
      },
    ),
    ...prizeWheel(),
    animation_holder: overReels,
    flying_stone: timed(
      { default: 0, show: 500 },
      { nodes: { stone: thing('gem stone', 64, { at: [0, 0], shownIn: ['show'], motion: 'turn' }) } },
    ).with({ size: [64, 64], at: [left, top], overlaps: true }),
  },
});

const cover = { size: reelsBox.size, at: [0, 0] } as const;

/** The old goblin, who multiplies what the spin has won over a reel. */
export const fatherScene = scene({
  path: 'slot/father_anim_cont.object',
  root: 'control',
  size: reelsBox.size,
  flow: 'stack',
  states: { default: 0, show: 2000 },
  nodes: {
    visit: box(
      { ...cover, shownIn: ['show'] },
      {
        shade: picture('tile', { ...cover, tint: 'black', opacity: 0.6 }),
        goblin: shining('goblin', 190, { pin: 'center', at: [0, -30] }),
        words: picture({ words: 'MULTIPLIED!' }, { size: [520, 84], pin: 'bottom', at: [0, -16], motion: 'springIn' }),
      },
    ),
  },
});

const stageNames = ['THE GOBLIN CAVE', 'THE DEEP CAVE', 'THE CASTLE'];

export const upgradeSymbolScene = scene({
  path: 'slot/upgrade_symbol_cont.object',
  root: 'control',
  size: reelsBox.size,
  flow: 'stack',
  states: { default: 0, state_0: 1200, state_1: 1200, state_2: 1200 },
  nodes: Object.fromEntries(
    stageNames.map((name, stage) => [
      `stage ${stage}`,
      picture({ words: name }, { size: [620, 90], pin: 'center', shownIn: [`state_${stage}`], motion: 'springIn' }),
    ]),
  ),
});

/** Three chests, each with coins in it. */
export const chestsScene = scene({
  path: 'slot/popups/scatter_game/scene.object',
  root: 'screen',
  nodes: {
    words: celebration('PICK A CHEST', { pin: 'center', at: [0, -190] }),
    chests: row(
      { size: [720, 250], pin: 'center', at: [0, 60], gap: 20 },
      {
        items: series(
          'item_{0}',
          3,
          button('default', 'win')
            .containing({
              halo: picture('glow', { size: [300, 280], pin: 'center', tint: 'gold', shownIn: ['default'] }),
              closed: thing('treasure chest', 200, { pin: 'center', shownIn: ['default'], motion: 'float' }),
              open: box(
                { size: [200, 220], pin: 'center', shownIn: ['win'] },
                {
                  light: picture('glow', { size: [260, 240], pin: 'center', tint: 'gold' }),
                  riches: thing('money bag', 110, { pin: 'top', motion: 'shake' }),
                  prizes: text('25,000', {
                    id: 'prize_txt',
                    size: [190, 60],
                    fontSize: 46,
                    color: 'gold',
                    pin: 'bottom',
                  }),
                },
              ),
            })
            .with({ size: [210, 230], look: 'none', label: '' }),
        ),
      },
    ),
  },
});
