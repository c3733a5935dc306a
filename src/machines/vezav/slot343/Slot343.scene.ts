import {
  box,
  button,
  column,
  container,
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
import type { Tint } from '#engine/scene/palette';
import { outline, thing } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { spinsWonPopup } from '../../framework/components/popups/Features.scene';
import { socialJackpotNodes } from '../../framework/components/socialJackpot/SocialJackpot.scene';
import { beeIcon, progressSizes, slot343Jackpots } from './Slot343Config';

const plainIcons = featureIconsScene({ cash: [16, 17, 18], sticky: [beeIcon] });
const iconNodes = plainIcons.nodes as Record<string, NodeContract>;
const { size, at, nodes: beeNodes } = iconNodes[`icon_${beeIcon}`]!;

/** The bees shine while they collect. */
export const slot343Icons = scene({
  ...plainIcons,
  nodes: {
    ...iconNodes,
    [`icon_${beeIcon}`]: states(['default', 'collect'], {
      ...beeNodes,
      honey: outline([140, 126], 'gold', { pin: 'center', shownIn: ['collect'] }),
      honey_drops: sparks({ size: [144, 128], pin: 'center', shownIn: ['collect'] }),
    }).with({ size, at, flow: 'stack' }),
  } as NodeContracts,
});

const potSize = [188, 46] as const;
const tints: readonly Tint[] = ['go', 'sky', 'accent'];
const pot = (id: number) =>
  timed(
    { default: 0, dimmed: 0, win: 1500 },
    {
      nodes: {
        [`plate ${id}`]: box(
          { size: potSize, at: [0, 0], look: 'tile', tint: tints[id], motion: 'pulse', movesIn: ['win'] },
          {
            [`name ${id}`]: label(slot343Jackpots[id]!.toUpperCase(), { size: [188, 18], at: [0, 0], fontSize: 15 }),
            [`back ${id}`]: picture('pill', { size: [180, 26], at: [4, 17] }),
            [`amount ${id}`]: text('0', {
              id: 'symbol_holder',
              size: [172, 26],
              at: [8, 17],
              fontSize: 21,
              color: 'gold',
            }),
          },
        ),
        [`shade ${id}`]: picture('tile', {
          size: potSize,
          at: [0, 0],
          tint: 'black',
          opacity: 0.6,
          shownIn: ['dimmed'],
        }),
        [`stars ${id}`]: sparks({ size: potSize, at: [0, 0], shownIn: ['win'] }),
      },
    },
  ).with({ size: potSize, at: [(slot343Jackpots.length - 1 - id) * 196, 0] });

const item = timed(
  { default: 0, win: 400 },
  {
    nodes: {
      empty: thing('honeybee', 38, { at: [1, 1], tint: 'black', opacity: 0.45, shownIn: ['default'] }),
      full: thing('honeybee', 38, { at: [1, 1], shownIn: ['win'], motion: 'springIn' }),
    },
  },
).with({ size: [40, 40] });
const sizeState = (key: number) => `size_${key}` as const;
const sizeStates = progressSizes.map((_, key) => sizeState(key));
const card = { size: [104, 262], at: [962, 166] } as const;

/** The bees of one length of the bar, two in a row. */
const line = (key: number) =>
  container({ [`items ${key}`]: series(`item_${key}_{0}`, progressSizes[key]!, item) } as NodeContracts).with({
    size: [84, 172],
    at: [10, 38],
    flow: 'row',
    columns: 2,
    gap: 3,
    padding: 0,
    shownIn: [sizeState(key)],
  });

export const slot343Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    title: picture('none', { size: [1, 1], at: [0, 0] }),
    ...socialJackpotNodes,
    jackpot: container(
      Object.fromEntries(slot343Jackpots.map((_, id) => [`jackpot_item_${id}`, pot(id)])) as NodeContracts,
    ).with({ size: [580, 50], at: [376, 61] }),
    spin_progress: states([...sizeStates, 'disabled'], {
      card: picture('window', { size: card.size, at: [0, 0] }),
      words: label('HONEY', { size: [92, 24], at: [6, 9], fontSize: 20, color: 'gold' }),
      ...(Object.fromEntries(progressSizes.map((_, key) => [`line ${key}`, line(key)])) as NodeContracts),
      resting: thing('honey pot', 72, { at: [16, 90], shownIn: ['disabled'] }),
    }).with(card),
    btn_size: button('Up', 'Dis').with({ label: 'Size', size: [92, 44], fontSize: 22, at: [968, 378] }),
    btn_info: button('Up', 'Dis').with({ label: 'i', size: [44, 44], fontSize: 26, at: [964, 503] }),
    fs_count: freeSpinsPanel('count_txt'),
  },
});

const superPopup = spinsWonPopup('slot/popups/super_free_spins/start.object', 'SUPER FREE SPINS');
/** Announces the free spins of a full bar. */
export const superFreeSpinsStartScene = scene({
  ...superPopup,
  nodes: {
    ...superPopup.nodes,
    hope: row(
      { look: 'pill', size: [600, 60], pin: 'center', at: [0, 250], gap: 10, padding: 0 },
      {
        collector: thing('honeybee', 48),
        promise: label('Each spin with a bee pays all coins in sight', { size: [500, 50], fontSize: 21 }),
      },
    ),
  },
});

/** The longer the bar, the more free spins come at once. */
export const sizeSelectionScene = scene({
  path: 'slot/popups/size_selection/scene.object',
  root: 'popup',
  title: 'How long is your honey bar?',
  nodes: {
    choices: row(
      { gap: 16 },
      {
        cards: series(
          'card_{0}',
          progressSizes.length,
          container({
            bee: thing('honeybee', 84, { motion: 'float' }),
            bees: text('4 bees', { fontSize: 28, size: [170, 34] }),
            spins: text('4', { fontSize: 50, color: 'gold', size: [170, 56] }),
            unit: label('super free spins', { fontSize: 19, size: [176, 24] }),
            chooseBtn: button().with({ size: [150, 50], fontSize: 24, tint: 'go' }),
          }).with({ look: 'card', size: [190, 300], flow: 'column', gap: 6 }),
        ),
      },
    ),
  },
});

export const progressPopupScene = scene({
  path: 'slot/popups/progress/scene.object',
  root: 'popup',
  title: 'Honey Bar',
  nodes: {
    content: row(
      { gap: 20 },
      {
        pot: thing('honey pot', 150),
        words: column(
          { gap: 10 },
          {
            progressTxt: text('3 of 6 bees', { fontSize: 34, color: 'gold', size: [380, 42] }),
            rule: label(
              'Bees that land fill the bar. The full one starts super free spins, in which bees collect all coins.',
              {
                fontSize: 22,
                lines: 4,
                size: [380, 112],
              },
            ),
          },
        ),
      },
    ),
    okBtn: button().with({ label: 'Continue', size: [220, 58], fontSize: 28, tint: 'go' }),
  },
});
