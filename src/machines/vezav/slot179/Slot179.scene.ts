import {
  button,
  column,
  label,
  type NodeContracts,
  picture,
  progress,
  row,
  scene,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { denominationIcon } from './Slot179Config';

export const slot179Icons = featureIconsScene({ cash: [denominationIcon], priceTextName: 'progress_txt' });

const strip = [776, 50] as const;
const card = [104, 148] as const;
const chests = ['wrapped gift', 'money bag', 'treasure chest'];
const chestStates = ['chest_0', 'chest_1', 'chest_2'];

/** The pool stands where the title would. */
const pool: NodeContracts = {
  title: picture('none', { size: [1, 1], at: [0, 0] }),
  pool_panel: timed(
    { default: 0, long_blink: 700, full: 1500 },
    {
      nodes: {
        plate: row(
          { look: 'window', size: strip, at: [0, 0], gap: 12, padding: 4 },
          {
            poolCoin: thing('coin', 40, { motion: 'pulse', movesIn: ['long_blink', 'full'] }),
            pool_bar: progress({ size: [430, 20], tint: 'gold' }),
            pool_txt: text('0', { size: [190, 36], fontSize: 28, color: 'gold' }),
          },
        ),
        stars: sparks({ size: strip, at: [0, 0], shownIn: ['full'] }),
      },
    },
  ).with({ size: strip, at: [180, 59], briefly: ['full'] }),
  flyingCoins: series(
    'pool_fly_{0}',
    10,
    states(['default', 'show'], { coin: thing('coin', 70, { at: [0, 0], shownIn: ['show'] }) }).with({
      size: [70, 70],
      at: [0, 0],
    }),
  ),
};

export const slot179Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...pool,
    book_card: column(
      { look: 'window', size: card, at: [962, 166], gap: 3, padding: 4 },
      {
        bookArt: thing('closed book', 58),
        gems: row(
          { gap: 4, padding: 0 },
          { gem: thing('gem stone', 24), gems_txt: text('0', { size: [50, 24], fontSize: 21 }) },
        ),
        book_btn: button('Up', 'Dis').with({ label: 'Book', size: [92, 44], fontSize: 21, tint: 'go' }),
      },
    ),
    chest_card: column(
      { look: 'window', size: card, at: [962, 322], gap: 3, padding: 4 },
      {
        chests: states(
          chestStates,
          Object.fromEntries(
            chests.map((of, index) => [
              of,
              thing(of, 62, { at: [0, 0], shownIn: [chestStates[index]!], motion: 'springIn' }),
            ]),
          ) as NodeContracts,
        ).with({ size: [62, 62] }),
        chest_txt: text('1 gem each', { size: [96, 20], fontSize: 15 }),
        upgrade_btn: button('Up', 'Dis').with({ label: 'Upgrade', size: [92, 44], fontSize: 18, tint: 'raised' }),
      },
    ),
    upgrade_anim: timed(
      { default: 0, show: 800 },
      { nodes: { glitter: sparks({ size: card, shownIn: ['show'] }) } },
    ).with({ size: card, at: [962, 322], briefly: ['show'] }),
    ...infoTooltip('Feed the monsters of your book with gems. A full one gives coins, free spins or a bonus game!', {
      about: 'closed book',
    }),
    ...goodFortune(),
  },
});

const pages = ['page_0', 'page_1', 'page_2'];
const monsters = [
  { of: 'alien monster', prize: 'Fills you with coins' },
  { of: 'ghost', prize: 'Haunts you with free spins' },
  { of: 'goblin', prize: 'Opens its bonus game' },
];
const turnButton = (words: string) =>
  button('Up', 'Dis').with({ label: words, size: [56, 56], fontSize: 34, tint: 'raised' });

export const monstersBookScene = scene({
  path: 'slot/popups/monstersbook/scene.object',
  root: 'popup',
  title: 'Monster Book',
  nodes: {
    spread: row(
      { gap: 14, padding: 0 },
      {
        prevBtn: turnButton('<'),
        pages: states(
          pages,
          Object.fromEntries(
            monsters.flatMap(({ of, prize }, index) => [
              [of, thing(of, 168, { pin: 'top', at: [0, 4], shownIn: [pages[index]!], motion: 'float' })],
              [prize, label(prize, { size: [300, 26], fontSize: 20, pin: 'bottom', shownIn: [pages[index]!] })],
            ]),
          ) as NodeContracts,
        ).with({ size: [330, 210], flow: 'stack' }),
        nextBtn: turnButton('>'),
      },
    ),
    hunger: row(
      { gap: 10, padding: 0 },
      {
        hunger_bar: progress({ size: [240, 20], tint: 'go' }),
        hunger_txt: text('0 / 4', { size: [90, 28], fontSize: 22, color: 'gold' }),
      },
    ),
    purse: row(
      { gap: 24, padding: 0 },
      {
        ownGems: amount('gem stone', 'gems_txt', text('12', { size: [60, 34], fontSize: 28 })),
        win_box: timed(
          { default: 0, anim: 600 },
          {
            nodes: {
              won: row(
                {
                  look: 'pill',
                  size: [230, 48],
                  pin: 'center',
                  gap: 6,
                  padding: 0,
                  motion: 'pulse',
                  movesIn: ['anim'],
                },
                { winCoin: thing('coin', 36), win_txt: text('0', { size: [160, 38], fontSize: 30, color: 'gold' }) },
              ),
            },
          },
        ).with({ size: [230, 48], briefly: ['anim'] }),
      },
    ),
    feedBtn: button('Up', 'Dis').with({ label: 'Feed a gem', size: [220, 58], fontSize: 27, tint: 'go' }),
    closeBtn: button('Up', 'Dis'),
    out_of_gems: states(['hide', 'show'], {
      bubble: column(
        { look: 'window', size: [400, 190], pin: 'center', gap: 10, shownIn: ['show'], motion: 'springIn' },
        {
          noGem: thing('gem stone', 50),
          words: label('You are out of gems. Spin for more!', { size: [370, 28], fontSize: 21 }),
          cont_button: button().with({ label: 'Continue', size: [170, 48], fontSize: 23, tint: 'go' }),
        },
      ),
    }).with({ size: [400, 190], pin: 'center', overlaps: true }),
  },
});
