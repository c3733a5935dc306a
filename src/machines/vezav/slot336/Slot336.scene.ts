import { box, type NodeContracts, picture, row, scene, sparks, states, text, timed } from '#engine/scene/contract';
import { outline, thing, turningRays } from '#engine/scene/pieces';
import { counterPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { goodFortuneAnnouncement } from '../../framework/components/goodFortune/GoodFortune.scene';
import { socialJackpotNodes } from '../../framework/components/socialJackpot/SocialJackpot.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot336Icons = featureIconsScene({ cash: [16, 17, 18, 19, 20], empty: [10] });

const [left, top] = reelsBox.at;
const half = [reelsBox.size[0] / 2, reelsBox.size[1]] as const;

/** One half of the reels. */
const gameField = (index: number) =>
  timed(
    { default: 0, win: 900, lose: 500 },
    {
      nodes: {
        [`shine ${index}`]: picture('glow', { size: half, at: [0, 0], tint: 'gold', opacity: 0.35, shownIn: ['win'] }),
        [`rim ${index}`]: outline(half, 'gold', { at: [0, 0], shownIn: ['win'] }),
        [`stars ${index}`]: sparks({ size: half, at: [0, 0], shownIn: ['win'] }),
        [`sign ${index}`]: picture(
          { words: 'WON  x2' },
          { size: [300, 90], pin: 'center', shownIn: ['win'], motion: 'springIn', overlaps: true },
        ),
        [`shade ${index}`]: picture('tile', {
          size: half,
          at: [0, 0],
          tint: 'black',
          opacity: 0.5,
          shownIn: ['lose'],
        }),
      },
    },
  ).with({ size: half, at: [left + index * half[0], top] });

const counter = (index: number) =>
  counterPanel(index ? 'Right field' : 'Left field', `duel_txt_${index}`).with({
    at: [left + index * half[0] + (half[0] - 210) / 2, 518],
  });

const card = [104, 206] as const;

const collection = (name: string, icon: number, index: number) =>
  timed(
    { default: 0, add: 400, full: 1400 },
    {
      nodes: {
        [`${name} rays`]: turningRays(120, { shownIn: ['full'] }),
        [`${name} row`]: row(
          { size: [100, 60], at: [0, 0], gap: 0, padding: 0 },
          {
            [`${name} book`]: picture(
              { of: `machine symbol ${icon}` },
              { size: [52, 46], motion: 'pulse', movesIn: ['add', 'full'] },
            ),
            [`${name}_txt`]: text('0/5', { size: [46, 30], fontSize: 23, color: 'gold' }),
          },
        ),
      },
    },
  ).with({ size: [100, 60], at: [2, 10 + 62 * index], briefly: ['add', 'full'] });

export const slot336Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...socialJackpotNodes,
    title: picture({ of: 'machine title' }, { size: [400, 46], at: [390, 63] }),
    game_field_left: gameField(0),
    game_field_right: gameField(1),
    duel_0: counter(0),
    duel_1: counter(1),
    collections: box(
      { size: card, at: [962, 166], look: 'window' },
      {
        blue_collection: collection('blue', 11, 0),
        red_collection: collection('red', 12, 1),
        green_collection: collection('green', 13, 2),
      },
    ),
    good_fortune: timed({ default: 0, show: 1600 }, { nodes: { announcement: goodFortuneAnnouncement('show') } }).with(
      reelsBox,
    ),
    fast_spin_highlight: states(['default', 'show'], {
      lightning: outline([776, 428], 'gold', { at: [0, 0], shownIn: ['show'], motion: 'blink' }),
      bolt: thing('high voltage', 60, { at: [746, -18], shownIn: ['show'], motion: 'pulse' }),
    }).with({ size: [776, 428], at: [180, 110] }),
    flying_holder: overReels,
  } satisfies NodeContracts,
});

/** A book on its way from the reels to its collection. */
export const flyingBookScene = scene({
  path: 'slot/books/flying.object',
  root: 'control',
  size: [90, 90],
  flow: 'stack',
  states: { default: 0, book_11: 0, book_12: 0, book_13: 0 },
  nodes: Object.fromEntries(
    [11, 12, 13].map((icon) => [
      `book ${icon}`,
      picture({ of: `machine symbol ${icon}` }, { size: [90, 80], pin: 'center', shownIn: [`book_${icon}`] }),
    ]),
  ) as {},
});
