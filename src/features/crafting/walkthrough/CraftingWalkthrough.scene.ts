import { box, button, label, picture, scene, text, timed } from '#engine/scene/contract';
import { amount, bare, shining, thing, turningRays } from '#engine/scene/pieces';

type Walk = 'Walk1' | 'Walk5' | 'Walk7' | 'Walk8';
const says = (words: string, shownIn: Walk) =>
  label(words, { size: [330, 100], lines: 3, fontSize: 23, at: [116, 14], shownIn: [shownIn] });
const nextBtn = (words: string, shownIn: Walk) =>
  button().with({
    size: [280, 62],
    fontSize: 28,
    label: words,
    tint: 'go',
    pin: 'top',
    at: [110, 562],
    shownIn: [shownIn],
  });
const tile = (place: number) => ({ size: [100, 100], at: [110 * place, 0], look: 'tile' }) as const;
const amountOf = { size: [90, 26], fontSize: 20, pin: 'bottom', at: [0, 6] } as const;
const food = bare(62, 62, { pin: 'top', at: [0, 8] });

/** The cook shows a new player how a dish is made. */
export const craftingWalkthroughPage = scene({
  path: 'Crafting/WalkThrough/walkthrough.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    backgroundHolder: bare('fill', 640, { at: [0, 0] }),
    cook: thing('woman cook', 260, { pin: 'top', at: [-262, 170], motion: ['breathe', 'float'] }),
    walkStates: timed(
      { Walk1: 0, Walk5: 300, Walk7: 900, Walk8: 300 },
      {
        nodes: {
          speech: box(
            { look: 'window', size: [464, 128], pin: 'top', at: [110, 68] },
            {
              bubbleChatHolder: bare(92, 92, { at: [16, 18], motion: 'float' }),
              welcome: says('Welcome to your first food truck! This box of ingredients is for you.', 'Walk1'),
              cookIt: says('These make a fine dish. Cook it!', 'Walk5'),
              cooking: says('Mmh, how good that smells!', 'Walk7'),
              done: says('Delicious! Each dish pays coins. Now come and see your trucks!', 'Walk8'),
            },
          ),
          box: box(
            { size: [180, 180], pin: 'top', at: [110, 230], shownIn: ['Walk1'] },
            { gift: shining('takeout box', 170, { pin: 'center' }) },
          ),
          dish: box(
            { size: [250, 216], pin: 'top', at: [110, 206], shownIn: ['Walk5', 'Walk7', 'Walk8'] },
            {
              rays: turningRays(330, { shownIn: ['Walk7', 'Walk8'] }),
              plate: picture({ of: 'kitchen plate' }, { size: [230, 62], at: [10, 150] }),
              dishHolder: bare(170, 170, { at: [40, 6], motion: 'pulse', movesIn: ['Walk7'] }),
            },
          ),
          prize: box(
            { look: 'plate', size: [170, 56], pin: 'top', at: [320, 300], shownIn: ['Walk5', 'Walk7', 'Walk8'] },
            {
              coins: amount('coin', 'coinsText', text('50,000', { size: [110, 34], fontSize: 24, color: 'gold' })),
            },
          ),
          ingredients: box(
            { size: [430, 100], pin: 'top', at: [110, 442], shownIn: ['Walk5', 'Walk7', 'Walk8'] },
            {
              first: box(tile(0), { food1Holder: food, resourceGainedQuantity: text('1', amountOf) }),
              second: box(tile(1), { food2Holder: food, resourceGainedQuantity2: text('1', amountOf) }),
              third: box(tile(2), { food3Holder: food, resourceGainedQuantity3: text('1', amountOf) }),
              fourth: box(tile(3), { food4Holder: food, resourceGainedQuantity4: text('1', amountOf) }),
            },
          ),
          collectBtn: nextBtn('Open the box', 'Walk1'),
          prepareBtn: nextBtn('Cook!', 'Walk5'),
          readyBtn: nextBtn('To the trucks', 'Walk8'),
        },
      },
    ).with({ size: ['fill', 640], at: [0, 0], look: 'none' }),
    closeBtn: button().with({ size: [46, 46], pin: 'topRight', at: [8, 4], label: '×', fontSize: 32, padding: 0 }),
  },
});
