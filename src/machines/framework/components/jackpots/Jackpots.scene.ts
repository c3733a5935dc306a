import {
  box,
  button,
  clipped,
  container,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { celebration, thing } from '#engine/scene/pieces';
import { socialJackpotNodes } from '../socialJackpot/SocialJackpot.scene';
import { FiveTierJackpotPanelConfig } from './jackpotRecords';

/** The names of jackpots. The last one is that of a machine with a single pot. */
const types = ['mini', 'minor', 'major', 'mega', 'super', 'grand', 'volcano'] as const;
const tints: Record<string, Tint> = {
  mini: 'go',
  minor: 'sky',
  major: 'accent',
  mega: 'pink',
  super: 'gold',
  grand: 'stop',
};
const strip = { size: [776, 50], at: [180, 61] } as const;
const gap = 8;

/** The pots side by side, the dearest on the left. `amountOf` gives the nodes that show an amount. */
function pots(
  names: readonly string[],
  idOf: (id: number) => string,
  amountOf = amountText,
  room: number = strip.size[0],
): NodeContracts {
  const width = Math.floor((room - gap * (names.length - 1)) / names.length);
  return potsAt(names, idOf, width, amountOf, (place) => [place * (width + gap), 0]);
}
/** The dearest has the first place. */
function potsAt(
  names: readonly string[],
  idOf: (id: number) => string,
  width: number,
  amountOf: typeof amountText,
  placeAt: (place: number) => readonly [number, number],
): NodeContracts {
  const size = [width, 46] as const;
  const pot = (name: string, id: number) =>
    timed(
      { default: 0, idle: 0, dimmed: 0, win: 1500, anim: 1500 },
      {
        nodes: {
          plate: box(
            { size, at: [0, 0], look: 'tile', tint: tints[name] ?? 'gold', motion: 'pulse', movesIn: ['win', 'anim'] },
            {
              name: label(name.toUpperCase(), { size: [width, 18], at: [0, 0], fontSize: 15 }),
              back: picture('pill', { size: [width - 8, 26], at: [4, 17] }),
              ...amountOf(id, width),
            },
          ),
          shade: picture('tile', { size, at: [0, 0], tint: 'black', opacity: 0.6, shownIn: ['dimmed'] }),
          stars: sparks({ size, at: [0, 0], shownIn: ['win', 'anim'] }),
        },
      },
    ).with({ size, at: placeAt(names.length - 1 - id), briefly: ['anim'] });
  return Object.fromEntries(names.map((name, id) => [idOf(id), pot(name, id)]));
}
const amountText = (id: number, width: number): NodeContracts => ({
  [`amount of jackpot ${id}`]: text('0', {
    id: 'jp_txt',
    size: [width - 16, 26],
    at: [8, 17],
    fontSize: 21,
    color: 'gold',
  }),
});
/** A cell for each sign of an amount, in the middle of a plate of this width. */
export function digitCells(id: number, width: number): NodeContracts {
  const cell = (index: number) =>
    [
      `cell ${index} of jackpot ${id}`,
      text('0', { id: 'cell', size: [13, 26], at: [13 * index, 0], fontSize: 20, color: 'gold' }),
    ] as const;
  const cells = Object.fromEntries(Array.from({ length: 11 }, (_, index) => cell(index)));
  return {
    // Digits that roll on leave by its edges.
    [`cells of jackpot ${id}`]: clipped(143, 26)
      .with({ id: 'cells_holder', at: [(width - 143) / 2, 17] })
      .containing(cells),
  };
}

const defaultNames = ['mini', 'minor', 'major', 'grand'];
/** The pots stand where the machine's title would. */
const noTitle = { title: picture('none', { size: [1, 1], at: [0, 0] }) };

/** For the machine's "slot/scene.object": `nodes: { ...jackpotPanel() }`. The names come with the lowest first. */
export const jackpotPanel = (names: readonly string[] = defaultNames) => ({
  ...noTitle,
  jackpot_panel: container(pots(names, (id) => `jackpot_${id}`)).with(strip),
});
/** The same to the right of the pot that all players fill, which it brings along. */
export const jackpotPanelWithSocial = (names: readonly string[]) => ({
  ...noTitle,
  jackpot_panel: container(pots(names, (id) => `jackpot_${id}`, amountText, 580)).with({
    size: [580, 50],
    at: [376, 61],
  }),
  ...socialJackpotNodes,
});

/** This panel has a cell for each digit, for jackpots of the counting structure. */
export const countingJackpotPanel = (names: readonly string[] = defaultNames) => ({
  ...noTitle,
  jackpot_panel: container(pots(names, (id) => `jackpot_${id}`, digitCells)).with(strip),
});
/** The older layout, whose pots stand in the scene's top panel. */
export const jackpotTopPanel = (names: readonly string[] = defaultNames) => ({
  ...noTitle,
  slot_top_panel: container(pots(names, (id) => `jackpot_item_${id}`)).with(strip),
});

/** `FeatureBetJackpotPanelComponent` needs these pots, which stand below each other to the right of the reels. */
export const featureBetJackpots = ({ jackpotNodeIDs } = new FiveTierJackpotPanelConfig()) => {
  const names = jackpotNodeIDs.map((id) => id.replace('jp_', ''));
  const nodes = potsAt(
    names,
    (id) => jackpotNodeIDs[id]!,
    108,
    amountText,
    (place) => [0, place * (46 + gap)],
  );
  return { jackpot: container(nodes).with({ size: [108, names.length * (46 + gap)], at: [960, 166] }) };
};

const nameOf = (type: string) =>
  picture({ words: type.toUpperCase() }, { size: [360, 100], at: [0, 0], shownIn: [type], motion: 'pulse' });

export const jackpotPopup = scene({
  path: 'slot/popups/queued_jackpot/scene.object',
  root: 'screen',
  nodes: {
    celebration: celebration('JACKPOT', { pin: 'center', at: [0, -46] }),
    tier: states(types, Object.fromEntries(types.map((type) => [type, nameOf(type)])) as {}).with({
      size: [360, 100],
      pin: 'center',
      at: [0, -156],
    }),
    plate: row(
      { look: 'pill', size: [480, 92], pin: 'center', at: [0, 88], motion: 'springIn' },
      {
        riches: thing('trophy', 104, { pin: 'left', at: [-26, 0], motion: 'pulse' }),
        amount: text('1,250,000', { fontSize: 64, color: 'gold', size: [370, 80], pin: 'right', at: [26, 0] }),
      },
    ),
    collectBtn: button().with({ size: [240, 62], fontSize: 30, pin: 'center', at: [0, 186] }),
    fanfare: sound(),
  },
});
