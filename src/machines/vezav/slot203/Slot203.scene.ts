import {
  box,
  container,
  label,
  type NodeContract,
  picture,
  progress,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { celebration, shining, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { giftIconOf, giftReels } from './Slot203Config';

export const slot203Icons = featureIconsScene({ ids: giftReels.map(giftIconOf) });

const [left] = reelsBox.at;
const giftSizeOnScreen = [142, 50] as const;

/** The gift over a reel, which three presents fill. */
const gift = (reel: number): [string, NodeContract] => [
  `gift_${reel - 1}`,
  timed(
    { default: 0, win: 900 },
    {
      nodes: {
        [`plate ${reel}`]: row(
          { look: 'pill', size: giftSizeOnScreen, at: [0, 0], gap: 6, padding: 0 },
          {
            [`gift ${reel}`]: thing('wrapped gift', 42, { motion: 'shake', movesIn: ['win'] }),
            [`count ${reel}`]: text('0/3', { id: 'count_txt', size: [66, 34], fontSize: 27, color: 'gold' }),
          },
        ),
        [`stars ${reel}`]: sparks({ size: giftSizeOnScreen, at: [0, 0], shownIn: ['win'] }),
      },
    },
  ).with({ size: giftSizeOnScreen, at: [4 + 150 * reel, 0], briefly: ['win'] }),
];

/** Opens over the reel that its gift has turned wild. */
const openedGift = timed(
  { default: 0, ...Object.fromEntries(giftReels.map((reel) => [`gift${reel}`, 700])) },
  {
    nodes: {
      open: shining('wrapped gift', 104, { pin: 'center', shownIn: giftReels.map((reel) => `gift${reel}`) }),
    },
  },
).with({ size: [140, 140], at: [0, 0], overlaps: true });

const cover = { size: reelsBox.size, at: [0, 0] } as const;
const announcement = (id: string, of: string, words: string, more: Record<string, NodeContract>): NodeContract =>
  timed(
    { default: 0, show: 2200 },
    {
      nodes: {
        [`${id} board`]: box(
          { ...cover, shownIn: ['show'] },
          {
            [`${id} shade`]: picture('tile', { ...cover, tint: 'black', opacity: 0.75 }),
            [`${id} elf`]: shining(of, 150, { pin: 'center', at: [0, -70] }),
            [`${id} words`]: picture({ words }, { size: [560, 80], pin: 'center', at: [0, 52], motion: 'springIn' }),
            ...more,
          },
        ),
      },
    },
  ).with({ ...reelsBox, briefly: ['show'], inFront: true });
const amount = (id: string) =>
  text('25,000', { id, size: [400, 64], pin: 'center', at: [0, 132], fontSize: 54, color: 'gold' });

export const slot203Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    info_progress: states(['default', 'hide'], {
      name: picture({ of: 'machine title' }, { size: [420, 64], at: [0, 0], shownIn: ['default'] }),
    }).with({ size: [420, 64], at: [358, 58] }),
    gifts_panel: states(['hide', 'show'], {
      gifts: container(Object.fromEntries(giftReels.map(gift))).with({
        size: [750, 50],
        at: [0, 0],
        shownIn: ['show'],
      }),
    }).with({ size: [750, 50], at: [left, 60] }),
    goblins_panel: states(['hide', 'show'], {
      goblins: box(
        { look: 'window', size: [112, 210], at: [0, 0], shownIn: ['show'] },
        {
          goblin: thing('elf', 76, { at: [18, 8] }),
          goblins_bar: progress({ size: [92, 16], at: [10, 92], tint: 'gold' }),
          collect_txt: text('0/20', { size: [92, 24], at: [10, 112], fontSize: 20 }),
          pot: label('JACKPOT', { size: [92, 22], at: [10, 140], fontSize: 17 }),
          jackpot_txt: text('3,000', { size: [98, 32], at: [7, 164], fontSize: 25, color: 'gold' }),
        },
      ),
    }).with({ size: [112, 210], at: [960, 166] }),
    presents: series(
      'present_{0}',
      2,
      states(['default', 'show'], { flying: thing('wrapped gift', 74, { at: [0, 0], shownIn: ['show'] }) }).with({
        size: [74, 74],
        at: [left, 130],
        overlaps: true,
      }),
    ),
    gift_tooltip: timed(
      { default: 0, gift_count_1: 900, gift_count_2: 900, gift_count_3: 900, gift_count_4: 900 },
      {
        nodes: {
          full: celebration('WILD REEL!', {
            pin: 'center',
            shownIn: [1, 2, 3, 4].map((count) => `gift_count_${count}`),
          }),
          opened: series('gift_{0}_wild', giftReels.length, openedGift),
        },
      },
    ).with({ ...reelsBox, overlaps: true }),
    gift_sound: sound(),
    jackpot_win_popup: announcement('won', 'money bag', 'ELVES’ JACKPOT', { won_txt: amount('jackpot_txt') }),
    jackpot_info_popup: announcement('info', 'elf', 'ALL PRESENTS FOUND', {}),
    presents_info_popup: announcement('left', 'elf', 'PRESENTS TO FIND', { left_txt: amount('presents_left_text') }),
    ...infoTooltip('In free spins, three presents fill the gift over their reel and turn the reel wild!', {
      about: 'wrapped gift',
    }),
  },
});
