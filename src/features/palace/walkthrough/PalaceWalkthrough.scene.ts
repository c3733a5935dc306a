import {
  box,
  button,
  label,
  picture,
  row,
  scene,
  sprite,
  states,
  text,
  timed,
  touchArea,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { itemSlot } from '../items/PalaceBars.scene';

const pages = [1, 2, 3, 4, 5, 6, 7, 8] as const;
export type PalaceTutorialPage = (typeof pages)[number];
const nameOf = (page: PalaceTutorialPage) => `Page${page}` as const;

/** What each page says, with its picture. */
const content = {
  1: ['castle', 'Welcome! This palace is yours. Let us make it beautiful.'],
  2: ['glowing star', 'Stars build your rooms. Each spin at a good bet brings some.'],
  3: ['hammer', 'Press "Build" to see what this room still needs.'],
  4: ['potted plant', 'Build something for your first room!'],
  5: ['money bag', 'Lovely! Each item fills this bar. When it is full, it pays its prize.'],
  6: ['herb', 'Items also bring leaves. They lead to coins, and to a wheel.'],
  7: ['treasure chest', 'These coins gather for you every two hours. Here are the first!'],
  8: ['party popper', 'That is all. Have fun with your palace!'],
} as const;

const saying = (page: PalaceTutorialPage) =>
  label(content[page][1], {
    size: [410, 92],
    at: [122, 14],
    fontSize: 24,
    lines: 3,
    align: 'left',
    shownIn: [nameOf(page)],
  });
const hand = (page: PalaceTutorialPage, direction: 'up' | 'down', looks: object) =>
  thing(`backhand index pointing ${direction}`, 62, { motion: 'float', shownIn: [nameOf(page)], ...looks });

/** It lies over the whole palace, and lets no touch through. */
export const palaceWalkthrough = scene({
  path: 'Palace/Tutorial/walkthrough.object',
  root: 'screen',
  nodes: {
    cover: touchArea('fill', 'fill').with({ at: [0, 0] }),
    pageStates: states(['None', ...pages.map(nameOf)], {
      hand2: hand(2, 'up', { pin: 'topLeft', at: [60, 56] }),
      hand3: hand(3, 'down', { pin: 'bottomRight', at: [44, 124] }),
      hand4: hand(4, 'down', { pin: 'bottom', at: [-198, 176] }),
      hand5: hand(5, 'up', { pin: 'topLeft', at: [120, 124] }),
      hand6: hand(6, 'up', { pin: 'topRight', at: [220, 124] }),
      hand7: hand(7, 'down', { pin: 'bottomLeft', at: [90, 124] }),
      buildTargetBtn: button().with({
        look: 'none',
        label: '',
        size: [130, 110],
        pin: 'bottomRight',
        at: [10, 6],
        shownIn: [nameOf(3)],
      }),
      itemTargetBtn: button().with({
        look: 'none',
        label: '',
        size: [4 * itemSlot.width, 160],
        pin: 'bottom',
        at: [0, 4],
        shownIn: [nameOf(4)],
      }),
      bubble: box(
        { look: 'window', size: [560, 168], pin: 'center', at: [0, -20], shownIn: pages.map(nameOf) },
        {
          itemHolder: bare(100, 100, { at: [14, 14] }),
          ...(Object.fromEntries(pages.map((page) => [`saying${page}`, saying(page)])) as {}),
          nextBtn: button('Up', 'Hide').with({
            size: [150, 50],
            pin: 'bottomRight',
            at: [14, 12],
            tint: 'go',
            fontSize: 22,
          }),
        },
      ),
    }).with({ size: ['fill', 'fill'], at: [0, 0], look: 'none' }),
    starsStates: timed(
      { Hide: 200, Show: 1000 },
      {
        events: { starsStartFlying: 'Show' },
        nodes: {
          reward: row(
            { look: 'pill', size: [180, 52], gap: 8, motion: 'springIn', movesIn: ['Show'] },
            {
              star: thing('glowing star', 42),
              starsText: text('+4 stars', { size: [110, 34], fontSize: 24, color: 'gold' }),
            },
          ),
        },
      },
    ).with({ size: [180, 52], pin: 'center', at: [0, 100], look: 'none' }),
    skipBtn: button().with({ size: [96, 44], pin: 'topRight', at: [130, 8], tint: 'raised', fontSize: 20 }),
  },
});

/** The picture of a page. */
export const palaceTutorialPageItem = scene({
  path: 'Palace/Tutorial/page{1}Item.object',
  args: [...pages],
  max: 5,
  size: [100, 100],
  nodes: {
    rays: picture('rays', { size: [130, 130], pin: 'center', opacity: 0.6 }),
    art: sprite({ of: pages.map((page) => content[page][0]) }, { size: [92, 92], pin: 'center' }),
  },
});
