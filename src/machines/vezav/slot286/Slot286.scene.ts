import { box, column, label, picture, row, scene, sparks, states, text, timed } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { celebration, outline, thing, turningRays } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot286Icons = featureIconsScene({ cash: [16, 17, 18, 19], sticky: [20] });

const jackpots = ['mini', 'minor', 'major'] as const;
const tints: readonly Tint[] = ['go', 'sky', 'accent'];
const card = { size: [112, 340], at: [960, 166] } as const;

/** A chest of the progression, which is a dark shape until it has been found. */
const item = timed(
  { default: 0, anim: 500, color: 0 },
  {
    nodes: {
      missing: thing('treasure chest', 46, { at: [0, 0], tint: 'line', shownIn: ['default'] }),
      found: thing('treasure chest', 46, { at: [0, 0], shownIn: ['anim', 'color'], motion: 'springIn' }),
      stars: sparks({ size: [70, 70], at: [-12, -12], shownIn: ['anim'] }),
    },
  },
).with({ size: [46, 46] });

const progressionRow = (id: number) =>
  timed(
    { default: 0, win: 1200, awarded: 0 },
    {
      nodes: {
        shine: turningRays(220, { shownIn: ['win'] }),
        plate: picture('tile', { size: [104, 98], at: [0, 0], tint: tints[id]! }),
        name: label(jackpots[id]!.toUpperCase(), { size: [104, 30], at: [0, 10], fontSize: 24 }),
        chests: row(
          { size: [104, 48], at: [0, 44], gap: 2, padding: 0 },
          Object.fromEntries([0, 1].map((index) => [`item_${2 * id + index}`, item])),
        ),
        rim: outline([104, 98], 'gold', { at: [0, 0], shownIn: ['win', 'awarded'] }),
      },
    },
  ).with({ size: [104, 98] });

export const slot286Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpots),
    frame_lights: states(['RegularSpin', 'FreeSpin'], {
      rim: outline([776, 428], 'gold', { at: [0, 0], shownIn: ['FreeSpin'] }),
      stars: sparks({ size: [776, 428], at: [0, 0], shownIn: ['FreeSpin'] }),
    }).with({ id: 'SceneSwitcher', size: [776, 428], at: [180, 110] }),
    icons1: overReels,
    anim_icons1: overReels,
    sticky_holder: overReels,
    chests: states(['default', 'hide'], {
      board: column(
        { look: 'window', size: card.size, at: [0, 0], gap: 2, padding: 4, shownIn: ['default'] },
        {
          chest: thing('treasure chest', 96),
          words: label('2 EQUAL CHESTS', { fontSize: 23, lines: 2, size: [100, 60], color: 'gold' }),
          more: label('in free spins win one of the pots', { fontSize: 20, lines: 4, size: [100, 100] }),
        },
      ),
    }).with(card),
    progression_items: states(['hide', 'show'], {
      board: column(
        { look: 'window', size: card.size, at: [0, 0], gap: 8, padding: 4, shownIn: ['show'] },
        Object.fromEntries([2, 1, 0].map((id) => [`jackpot_row_${id}`, progressionRow(id)])),
      ),
    }).with(card),
    fs_count: freeSpinsPanel('count_txt'),
    multiplier_badge: timed(
      { hide: 0, show: 400 },
      {
        nodes: {
          plate: row(
            { look: 'pill', size: [210, 40], at: [0, 0], gap: 6, shownIn: ['show'] },
            {
              words: picture({ words: 'Line wins' }, { size: [120, 34] }),
              multiplier_txt: text('x2', { fontSize: 32, color: 'gold', size: [60, 38], motion: 'springIn' }),
            },
          ),
        },
      },
    ).with({ size: [210, 40], at: [193, 509] }),
    extra_spins: timed(
      { default: 0, show: 1600 },
      {
        nodes: {
          party: box(
            { size: [620, 300], pin: 'center', shownIn: ['show'] },
            {
              words: celebration('EXTRA SPINS', { pin: 'center', at: [0, 60] }),
              count: row(
                { look: 'pill', size: [190, 100], pin: 'center', at: [0, -74], padding: 0, motion: 'springIn' },
                { extra_txt: text('+6', { size: [180, 96], fontSize: 84, color: 'gold' }) },
              ),
            },
          ),
        },
      },
    ).with({ ...reelsBox, flow: 'stack' }),
  },
});

export const stickyIconsHolderScene = scene({
  path: 'slot/stickyicons/holder.object',
  size: reelsBox.size,
  nodes: {},
});

const cell = [150, 132] as const;
const found = ['show_0', 'show_1', 'show_2'];

/** What lies over a sticky chest or a coin. */
export const stickyIconScene = scene({
  path: 'slot/stickyicons/icon_{0}.object',
  args: ['20', 'coin'],
  max: 15,
  root: 'control',
  size: cell,
  flow: 'stack',
  states: { default: 0, anim_collect: 450, show_0: 500, show_1: 500, show_2: 500 },
  nodes: {
    burst: box(
      { size: cell, pin: 'center', shownIn: ['anim_collect'] },
      { rays: turningRays(210), coin: thing('coin', 110, { pin: 'center', motion: 'springIn' }) },
    ),
    bursting: sparks({ size: [190, 170], pin: 'center', shownIn: ['anim_collect', ...found] }),
    ...Object.fromEntries(
      jackpots.map((name, id) => [
        name,
        box(
          { size: [120, 34], pin: 'top', at: [0, 2], look: 'tile', tint: tints[id]!, shownIn: [found[id]!] },
          { [`${name} words`]: label(name.toUpperCase(), { fontSize: 22, size: [116, 32], motion: 'springIn' }) },
        ),
      ]),
    ),
  },
});
