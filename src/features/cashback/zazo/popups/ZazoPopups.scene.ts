import {
  box,
  button,
  column,
  container,
  label,
  type NodeContracts,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing, turningRays } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../../common/popups/messageScene';
import { twoRingWheelNodes } from '../../../common/progress/wheel/PrizeWheel.scene';
import { howToPlayScene, lessonPages } from '../../../common/tutorials/howToPlayScene';

const contentSize = [300, 290] as const;

export const zazoPopupScreen = scene({
  path: 'CashbackZazo/Popup/scene.object',
  root: 'popup',
  title: "Zazo's Wheel",
  nodes: {
    whole: row(
      { gap: 24 },
      {
        wheelHolder: bare(460, 476),
        side: column(
          { gap: 12 },
          {
            zazo: timed(
              { Idle: 0, FlickWand: 900, Cheer: 1200 },
              {
                nodes: {
                  rays: turningRays(300, { shownIn: ['Idle', 'Cheer'] }),
                  genie: thing('genie', 150, { pin: 'center', motion: 'float' }),
                  wand: thing('magic wand', 76, { at: [112, 12], motion: 'shake', movesIn: ['FlickWand'] }),
                  magic: sparks({ size: [300, 170], pin: 'center', shownIn: ['FlickWand', 'Cheer'] }),
                },
              },
            ).with({ size: [170, 150], briefly: ['FlickWand', 'Cheer'] }),
            contentHolder: bare(...contentSize),
          },
        ),
      },
    ),
    infoBtn: button().with({ label: 'i', size: [44, 44], pin: 'topLeft', at: [8, 8], tint: 'raised', padding: 0 }),
    closeBtn: button(),
  },
});

/** The wheel glows behind its rings and glitters over them when it has won. */
export const zazoWheel = scene({
  path: 'CashbackZazo/Popup/wheel.object',
  size: [460, 476],
  nodes: {
    halo: states(['Hide', 'Show'], { rays: turningRays(640) }).with({
      size: [460, 460],
      at: [0, 16],
      overlaps: true,
    }),
    ...twoRingWheelNodes,
    glitter: states(['Hide', 'Show'], { stars: sparks({ size: [460, 460], pin: 'center' }) }).with({
      size: [460, 460],
      at: [0, 16],
      overlaps: true,
    }),
  },
});

export const zazoWheelWedge = scene({
  path: 'CashbackZazo/Popup/wedge.object',
  max: 12,
  size: [88, 72],
  nodes: {
    wedge: states(['Empty', 'Filled', 'Won'], {
      place: label('?', { size: [88, 40], fontSize: 30, shownIn: ['Empty'] }),
      face: column(
        { gap: 2, size: [88, 72], shownIn: ['Filled', 'Won'] },
        {
          coins: box(
            { size: [40, 40] },
            {
              coin: thing('coin', 36, { pin: 'center', shownIn: ['Filled'] }),
              star: thing('glowing star', 40, { pin: 'center', shownIn: ['Won'], motion: 'pulse' }),
            },
          ),
          amountText: text('10K', { size: [88, 22], fontSize: 18 }),
        },
      ),
    }).with({ size: [88, 72], flow: 'stack' }),
  },
});

const content = <const N extends NodeContracts>(name: string, nodes: N) =>
  scene({
    path: `CashbackZazo/Popup/${name}.object`,
    size: contentSize,
    nodes: { body: column({ gap: 14, size: contentSize }, nodes) },
  });
const words = (told: string) => label(told, { size: [290, 84], lines: 3, fontSize: 21 });
const sum = text('1,000,000', { size: [290, 50], fontSize: 38, color: 'gold' });
const caption = (told: string) => label(told, { size: [290, 28], fontSize: 20 });
const offer = (told: string) => ({
  words: label(told, { size: [290, 54], lines: 2, fontSize: 20 }),
  upTo: caption('Win up to'),
  rewardText: sum,
  extras: container({
    coinsText: text('+{0} coins', { size: [160, 28], fontSize: 19 }),
    rewardIconsHolder: bare(110, 50),
  }).with({ flow: 'row', gap: 8, size: [290, 50] }),
  buyBtn: button('Up', 'Dis')
    .with({ label: '', size: [220, 58], tint: 'go' })
    .containing({ priceText: text('$1.99', { size: [200, 36], fontSize: 26 }) }),
});

export const zazoWelcome = content('welcome', {
  words: words('I am Zazo! For two hours each win at any machine fills a wedge of my wheel.'),
  more: caption('Then spin it for up to ten times as much!'),
  okBtn: goBtn("Let's win"),
});
export const zazoPeekAtWins = content('peekAtWins', {
  wedgesText: text('{0} of {1} wedges filled', { size: [290, 28], fontSize: 21 }),
  upTo: caption('The wheel pays up to'),
  rewardText: sum,
  more: caption('Win on to fill it!'),
  okBtn: goBtn('Spin on'),
});
export const zazoEarlyPaymentPage = content(
  'earlyPaymentPage',
  offer('Your wheel is full. Spin it now at a special price!'),
);
export const zazoPaymentPage = content('paymentPage', offer('I am about to leave. Spin your wheel before I go!'));
export const zazoSpin = content('spin', {
  words: words('The wheel is yours! Your win times the number of the inner ring is your prize.'),
  spinBtn: goBtn('Spin'),
});
export const zazoCollect = content('collect', {
  won: caption('You won'),
  rewardHolder: bare(290, 50).containing({ rewardText: sum }),
  formulaText: text('{0} x {1}', { size: [290, 30], fontSize: 22 }),
  collectBtn: goBtn('Collect'),
});

export const zazoAreYouSure = messageScene('CashbackZazo/Popup/areYouSure.object', {
  title: 'Are you sure?',
  art: { hero: shining('genie', 130) },
  buttons: { exitBtn: calmBtn('Leave'), stayBtn: goBtn('Stay') },
});

export const zazoTutorial = howToPlayScene('CashbackZazo/Popup/tutorial.object', {
  pages: lessonPages([
    ['coin', 'Each win at a machine becomes a wedge of the wheel. When all are filled, wins raise the smallest one.'],
    ['ferris wheel', 'The outer ring draws one of your wins, the inner one multiplies it by up to ten.'],
    ['hourglass done', 'When my time is over, you have ten minutes left to spin. A paid spin waits for you.'],
  ]),
});
