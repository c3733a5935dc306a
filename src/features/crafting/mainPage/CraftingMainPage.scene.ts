import {
  box,
  button,
  label,
  layout,
  picture,
  progress,
  row,
  scene,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Drawn } from '#engine/scene/looks';
import { amount, bare, thing } from '#engine/scene/pieces';
import { barAndQuest, tipJar } from '../screen/pageNodes';

const drawn = (of: string, width: number, height: number, looks = {}) =>
  picture({ of }, { size: [width, height], ...looks });
const dish = 136;

/** One truck with its dishes on the counter. */
export const craftingMainPageContent = scene({
  path: 'Crafting/MainPage/pageContent.object',
  max: 3,
  size: [640, 412],
  nodes: {
    truck: sprite(
      { of: ['red', 'green', 'gold', 'teal', 'blue', 'violet'].map((color) => `kitchen truck ${color}`) } as Drawn,
      { size: [640, 412], at: [0, 0] },
    ),
    cook: thing('woman cook', 112, { at: [264, 92], motion: ['breathe', 'float'] }),
    sign: box(
      { look: 'plate', size: [260, 44], at: [190, 4] },
      { truckNameText: text('Burger Bus', { size: [236, 34], fontSize: 26, color: 'gold', pin: 'center' }) },
    ),
    craftItemsHolder: layout({ size: [4 * dish, 250], at: [48, 130], align: 'center', gap: 0, look: 'none' }),
  },
});

const green = (width: number, height: number, shownIn: readonly string[]) =>
  picture('tile', { tint: 'go', size: [width, height], pin: 'center', shownIn });
const craftLabels = states(['View', 'Prepare', 'PrepareWithPantry'], {
  go: green(120, 40, ['Prepare', 'PrepareWithPantry']),
  view: label('View', { fontSize: 20, size: [110, 30], pin: 'center', shownIn: ['View'] }),
  prepare: label('Cook!', { fontSize: 22, size: [110, 30], pin: 'center', shownIn: ['Prepare'] }),
  shop: label('Shop & cook', { fontSize: 17, size: [110, 30], pin: 'center', shownIn: ['PrepareWithPantry'] }),
});

/** A dish on the counter, and below it what it still needs. */
export const craftingMainPageItem = scene({
  path: 'Crafting/MainPage/craftItem.object',
  root: 'layoutElement',
  max: 9,
  size: [dish, 250],
  nodes: {
    specialStates: states(['Hide', 'Show'], {
      halo: picture('glow', { tint: 'gold', size: [160, 140], at: [-12, -16], shownIn: ['Show'] }),
      specialTimeStates: states(['Hide', 'Show'], {
        specialTime: box(
          { look: 'pill', size: [92, 24], at: [0, 0], shownIn: ['Show'] },
          { specialTimeText: text('2d 05h', { size: [84, 20], fontSize: 15, color: 'gold', pin: 'center' }) },
        ),
      }).with({ size: [92, 24], at: [22, -18], look: 'none', shownIn: ['Show'] }),
    }).with({ size: [dish, 250], at: [0, 0], look: 'none', overlaps: true }),
    craftItemStates: timed(
      { Empty: 0, StaticSpecial: 0, Intro1: 260, Intro2: 340, Intro3: 420, Intro4: 500 },
      {
        nodes: {
          plate: drawn('kitchen plate', 116, 30, { at: [10, 88] }),
          dishHolder: bare(96, 96, { at: [20, 4] }),
          readyStates: states(['Missing', 'Ready'], {
            steam: drawn('kitchen steam', 70, 54, { at: [33, -34], shownIn: ['Ready'], motion: ['float', 'blink'] }),
          }).with({ size: [dish, 110], at: [0, 0], look: 'none', overlaps: true }),
          orderedStates: states(['Hide', 'Show'], {
            bell: thing('bellhop bell', 40, { at: [94, -2], shownIn: ['Show'], motion: 'pulse' }),
          }).with({ size: [dish, 44], at: [0, 0], look: 'none', overlaps: true }),
          cookedStates: states(['Hide', 'Show'], {
            tick: thing('check mark button', 30, { at: [8, 70], shownIn: ['Show'] }),
          }).with({ size: [dish, 110], at: [0, 0], look: 'none', overlaps: true }),
          board: picture('pill', { size: [dish - 4, 26], at: [2, 129] }),
          nameText: text('Hamburger', { size: [dish - 16, 22], at: [8, 131], fontSize: 17 }),
          specialNameText: text('', { size: [dish - 16, 22], at: [8, 131], fontSize: 17, color: 'gold' }),
          progressBar: progress({ size: [112, 17], at: [12, 156], tint: 'accent' }).containing({
            countText: text('3 / 4', { size: [100, 17], fontSize: 14, pin: 'center', color: 'text' }),
          }),
          craftBtn: button()
            .with({ size: [124, 44], at: [6, 174], label: '', padding: 0, tint: 'raised' })
            .containing({ craftBtnTypes: craftLabels.with({ size: [124, 44], look: 'none', pin: 'center' }) }),
        },
      },
    ).with({
      size: [dish, 250],
      at: [0, 0],
      look: 'none',
      on: { Intro1: 'INTRO_1', Intro2: 'INTRO_2', Intro3: 'INTRO_3', Intro4: 'INTRO_4' },
    }),
    completionIndicators: timed(
      { Off: 0, Default: 300 },
      {
        nodes: {
          points: box(
            { look: 'pill', size: [48, 24], at: [0, 0], shownIn: ['Default'] },
            { pointsText: text('+20', { size: [44, 20], fontSize: 16, color: 'gold', pin: 'center' }) },
          ),
        },
      },
    ).with({ size: [48, 24], at: [86, 92], look: 'none', on: { Default: 'DEFAULT' }, overlaps: true }),
  },
});

/** A customer, and the dish that they wait for. */
export const craftingOrder = scene({
  path: 'Crafting/MainPage/order.object',
  max: 4,
  size: [104, 252],
  nodes: {
    customerStates: timed(
      { Hide: 0, Intro: 400 },
      {
        nodes: {
          bubble: drawn('kitchen bubble', 100, 96, { at: [2, 0], motion: 'float' }),
          orderedDishHolder: bare(64, 64, { at: [20, 8], motion: 'float' }),
          customerHolder: bare(100, 100, { at: [2, 98], motion: 'breathe' }),
          orderBtn: button()
            .with({ size: [104, 46], at: [0, 188], label: '', padding: 0, tint: 'raised' })
            .containing({
              orderBtnStates: states(['View', 'ShopAndPrep', 'Prep'], {
                go: green(100, 42, ['ShopAndPrep', 'Prep']),
                view: label('View', { fontSize: 20, size: [96, 30], pin: 'center', shownIn: ['View'] }),
                shop: label('Shop & cook', { fontSize: 15, size: [96, 30], pin: 'center', shownIn: ['ShopAndPrep'] }),
                cook: label('Serve!', { fontSize: 20, size: [96, 30], pin: 'center', shownIn: ['Prep'] }),
              }).with({ size: [104, 46], look: 'none', pin: 'center' }),
            }),
        },
      },
    ).with({ size: [104, 252], at: [0, 0], look: 'none', on: { Intro: 'intro' } }),
  },
});

const place = (of: number, index: number) => (index - (of - 1) / 2) * dish;
const hand = (of: number, index: number) =>
  thing('backhand index pointing down', 64, {
    pin: 'top',
    at: [place(of, index), 0],
    shownIn: [`${of}_dish${index + 1}`],
    motion: 'float',
  });
export const craftingMainPageScreen = scene({
  path: 'Crafting/MainPage/screen.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    backgroundHolder: bare('fill', 640, { at: [0, 0] }),
    backgroundAnimation: timed(
      { Default: 0, Intro: 300 },
      { nodes: { lights: sparks({ size: ['fill', 90], at: [0, 0] }) } },
    ).with({ size: ['fill', 100], at: [0, 60], look: 'none', on: { Intro: 'intro' } }),
    contentHolder: bare(640, 412, { pin: 'top', at: [0, 162], overlaps: true }),
    truckTransition: timed(
      { Default: 0, Intro: 500 },
      {
        nodes: {
          leftSmoke: thing('dashing away', 90, { pin: 'bottomLeft', at: [-60, 0], shownIn: ['Intro'] }),
          rightSmoke: thing('dashing away', 90, { pin: 'bottomRight', at: [-60, 0], shownIn: ['Intro'] }),
        },
      },
    ).with({
      size: [640, 90],
      pin: 'top',
      at: [0, 490],
      look: 'none',
      on: { Intro: 'intro' },
      briefly: ['Intro'],
      overlaps: true,
    }),

    leftOrderHolder: bare(104, 252, { pin: 'top', at: [-374, 300] }),
    rightOrderHolder: bare(104, 252, { pin: 'top', at: [374, 300] }),

    leftBtn: button('Up', 'Hide').with({
      size: [46, 56],
      label: '‹',
      fontSize: 44,
      pin: 'top',
      at: [-297, 300],
      padding: 0,
    }),
    rightBtn: button('Up', 'Hide').with({
      size: [46, 56],
      label: '›',
      fontSize: 44,
      pin: 'top',
      at: [297, 300],
      padding: 0,
    }),
    leftReadyDot: timed(
      { Hide: 0, Intro: 250 },
      {
        nodes: {
          leftBadge: box(
            { look: 'badge', tint: 'stop', size: [28, 24], shownIn: ['Intro'] },
            { leftReadyText: text('2', { size: [26, 20], fontSize: 15 }) },
          ),
        },
      },
    ).with({ size: [28, 24], pin: 'top', at: [-281, 288], look: 'none', on: { Intro: 'intro' }, overlaps: true }),
    rightReadyDot: timed(
      { Hide: 0, Intro: 250 },
      {
        nodes: {
          rightBadge: box(
            { look: 'badge', tint: 'stop', size: [28, 24], shownIn: ['Intro'] },
            { rightReadyText: text('2', { size: [26, 20], fontSize: 15 }) },
          ),
        },
      },
    ).with({ size: [28, 24], pin: 'top', at: [281, 288], look: 'none', on: { Intro: 'intro' }, overlaps: true }),
    recommendationMarker: states(
      ['Hide', '3_dish1', '3_dish2', '3_dish3', '4_dish1', '4_dish2', '4_dish3', '4_dish4'],
      {
        first3: hand(3, 0),
        second3: hand(3, 1),
        third3: hand(3, 2),
        first4: hand(4, 0),
        second4: hand(4, 1),
        third4: hand(4, 2),
        fourth4: hand(4, 3),
      },
    ).with({ size: [4 * dish, 70], pin: 'top', at: [0, 232], look: 'none', overlaps: true }),

    top: picture('bar', { size: ['fill', 54], at: [0, 0] }),
    topLeft: row(
      { pin: 'topLeft', at: [10, 3], gap: 10 },
      {
        logoContainer: timed({ Hide: 0, Intro: 200 }, { nodes: { logoHolder: bare(46, 46) } }).with({
          size: [46, 48],
          look: 'none',
          on: { Intro: 'intro' },
        }),
        timerStates: states(['hide', 'show'], {
          left: amount('alarm clock', 'timeText', text('29d 23h', { size: [84, 28], fontSize: 19 })),
        }).with({ size: [126, 48], look: 'none' }),
      },
    ),
    stage: row(
      { pin: 'top', at: [-16, 0], gap: 8, size: [440, 58] },
      {
        stageText: text('Stage 1', { size: [84, 30], fontSize: 20, align: 'right' }),
        stageBar: progress({ size: [76, 18], tint: 'go' }),
        stagePrize: amount(
          'coin',
          'stagePrizeText',
          text('1,000,000', { size: [92, 28], fontSize: 19, color: 'gold' }),
        ),
        ofAll: label('All stages', { size: [50, 40], fontSize: 15, lines: 2, align: 'right' }),
        rewardHolder: bare(72, 58),
      },
    ),
    topRight: row(
      { pin: 'topRight', at: [8, 4], gap: 6 },
      {
        coinsMultiplierStates: states(['Hide', 'Show'], { twice: thing('coin: x2', 42, { shownIn: ['Show'] }) }).with({
          size: [1, 44],
          look: 'none',
          overlaps: true,
        }),
        storageBtn: button('Hide', 'Up')
          .with({ size: [46, 46], label: '', padding: 0 })
          .containing({ shelf: thing('basket', 34, { pin: 'center' }) }),
        infoBtn: button('Hide', 'Up').with({ size: [46, 46], label: 'i', padding: 0 }),
        closeBtn: button('Hide', 'Up').with({ size: [46, 46], label: '×', fontSize: 32, padding: 0 }),
      },
    ),
    ...barAndQuest,

    tipJarStates: timed(
      { Hide: 0, Show: 300 },
      {
        nodes: {
          jarBtn: button()
            .with({ size: [196, 60], label: '', padding: 0, tint: 'raised' })
            .containing({ jar: tipJar }),
          tipJarTimeStates: states(['Hide', 'Show'], {
            jarTime: box(
              { look: 'pill', size: [96, 24], at: [50, -20], shownIn: ['Show'] },
              { tipJarTimeText: text('6d 23h', { size: [88, 20], fontSize: 15, pin: 'center' }) },
            ),
          }).with({ size: [196, 60], at: [0, 0], look: 'none', overlaps: true }),
        },
      },
    ).with({ size: [196, 60], pin: 'bottomLeft', at: [8, 6], look: 'none' }),
    bottomButtons: row(
      { pin: 'bottom', at: [0, 6], gap: 10 },
      {
        getIngredientsStates: timed(
          { Hide: 0, Intro: 250 },
          {
            nodes: {
              getIngredientsBtn: button('Up', 'Up2')
                .with({ size: [216, 56], label: '', padding: 0, tint: 'go', shownIn: ['Intro'] })
                .containing({
                  face: row(
                    { gap: 6, pin: 'center' },
                    { box: thing('takeout box', 38), words: label('Ingredients', { fontSize: 23, size: [140, 30] }) },
                  ),
                }),
            },
          },
        ).with({ size: [216, 56], look: 'none', on: { Intro: 'intro' } }),
        pantrySelectStates: timed(
          { Hide: 0, Intro: 250 },
          {
            nodes: {
              pantrySelectBtn: button('Up')
                .with({ size: [96, 56], label: '', padding: 0, tint: 'gold', shownIn: ['Intro'] })
                .containing({
                  picks: row(
                    { gap: 2, pin: 'center' },
                    { joker: thing('bento box', 38), pantrySelectText: text('3', { size: [36, 30], fontSize: 22 }) },
                  ),
                }),
            },
          },
        ).with({ size: [96, 56], look: 'none', on: { Intro: 'intro' }, overlaps: true }),
      },
    ),
    zudediStates: timed(
      { Hide: 0, Idle: 250, Intro: 300, Outro: 300 },
      {
        nodes: {
          zudediBtn: button('Up')
            .with({ size: [196, 60], label: '', padding: 0, tint: 'raised', shownIn: ['Idle', 'Intro', 'Outro'] })
            .containing({
              zudedi: row(
                { gap: 6, pin: 'center' },
                {
                  face: thing('man cook', 52, { motion: 'breathe' }),
                  words: label('Cook this next!', { fontSize: 18, size: [126, 44], lines: 2 }),
                },
              ),
            }),
        },
      },
    ).with({ size: [196, 60], pin: 'bottomRight', at: [8, 6], look: 'none', on: { Outro: 'outro' } }),
    ambience: states(['Off', 'On'], { kitchenSound: sound() }).with({ size: [1, 1], at: [0, 0], look: 'none' }),
  },
});
