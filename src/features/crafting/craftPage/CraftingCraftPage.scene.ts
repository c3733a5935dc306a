import {
  box,
  button,
  column,
  flyingCoins,
  label,
  layout,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, bare, thing, turningRays } from '#engine/scene/pieces';
import { barAndQuest, tipJar } from '../screen/pageNodes';

/** What comes in and leaves with the page. */
const sliding = { Hide: 0, Intro: 250, Outro: 200 } as const;
const places = [1, 2, 3, 4, 5] as const;

/** The page around a truck: its name and number, the ways out, and what stands on the floor. */
export const craftingCraftPageScreen = scene({
  path: 'Crafting/CraftPage/screen.object',
  size: [1136, 640],
  grows: 1,
  max: 2,
  nodes: {
    backgroundHolder: bare('fill', 640, { at: [0, 0] }),
    scrollingAreaHolder: bare(852, 476, { pin: 'top', at: [0, 164], overlaps: true }),
    boosterStates: timed(
      { Off: 0, On: 300, End: 900 },
      {
        nodes: {
          glitter: sparks({ size: ['fill', 260], at: [0, 150], shownIn: ['On'] }),
          over: label('Double points are over', {
            fontSize: 34,
            color: 'gold',
            size: [520, 60],
            pin: 'center',
            look: 'plate',
            shownIn: ['End'],
            motion: 'springIn',
          }),
        },
      },
    ).with({ size: ['fill', 640], at: [0, 0], look: 'none', overlaps: true }),

    top: picture('bar', { size: ['fill', 54], at: [0, 0] }),
    backBtnStates: timed(sliding, {
      nodes: { backBtn: button().with({ size: [110, 46], fontSize: 20 }) },
    }).with({ size: [110, 46], pin: 'topLeft', at: [8, 4], look: 'none' }),
    topPanelStates: timed(sliding, {
      nodes: {
        truckNameText: text('Burger Bus', {
          size: [220, 26],
          fontSize: 21,
          color: 'gold',
          at: [0, 2],
        }),
      },
    }).with({ size: [220, 30], pin: 'top', at: [0, 0], look: 'none' }),
    theDish: timed(sliding, {
      nodes: {
        cookedText: text('2 of 3 dishes cooked', { size: [220, 18], fontSize: 14, pin: 'center' }),
      },
    }).with({ size: [220, 18], pin: 'top', at: [0, 25], look: 'none', overlaps: true }),
    specialTimerStates: timed(sliding, {
      nodes: {
        timeLeft: row(
          { gap: 0, pin: 'center' },
          {
            clock: thing('alarm clock', 18),
            hour: text('23', { size: [26, 18], fontSize: 14, align: 'right' }),
            first: label(':', { size: [6, 18], fontSize: 14 }),
            minutes: text('59', { size: [20, 18], fontSize: 14 }),
            second: label(':', { size: [6, 18], fontSize: 14 }),
            seconds: text('59', { size: [20, 18], fontSize: 14 }),
          },
        ),
      },
    }).with({ size: [220, 18], pin: 'top', at: [0, 25], look: 'none', overlaps: true }),
    dotsStatesAnim: timed(sliding, {
      nodes: {
        dotsRow: row(
          { gap: 5, pin: 'center' },
          {
            dots: series(
              'dot_{0}',
              7,
              states(['Far', 'Here', 'Hide'], {
                far: picture('dot', { size: [7, 7], pin: 'center', tint: 'line', shownIn: ['Far'] }),
                here: picture('dot', { size: [9, 9], pin: 'center', tint: 'gold', shownIn: ['Here'] }),
              }).with({ size: [9, 9], look: 'none' }),
            ),
          },
        ),
      },
    }).with({ size: [220, 9], pin: 'top', at: [0, 44], look: 'none', overlaps: true }),
    leftButtonAnimStates: timed(sliding, {
      nodes: {
        leftBtn: button().with({ size: [46, 46], label: '‹', fontSize: 38, padding: 0 }),
      },
    }).with({ size: [46, 46], pin: 'top', at: [-139, 4], look: 'none' }),
    rightButtonAnimStates: timed(sliding, {
      nodes: {
        rightBtn: button().with({ size: [46, 46], label: '›', fontSize: 38, padding: 0 }),
      },
    }).with({ size: [46, 46], pin: 'top', at: [139, 4], look: 'none' }),
    topRight: row(
      { pin: 'topRight', at: [8, 4], gap: 6 },
      {
        storageBtnStates: timed(sliding, {
          nodes: {
            storageBtn: button()
              .with({ size: [46, 46], label: '', padding: 0 })
              .containing({ shelf: thing('basket', 34, { pin: 'center' }) }),
          },
        }).with({ size: [46, 46], look: 'none' }),
        infoBtn: button().with({ size: [46, 46], label: 'i', padding: 0 }),
        closeBtnStates: timed(
          { Idle: 0, Outro: 200 },
          { nodes: { closeBtn: button().with({ size: [46, 46], label: '×', fontSize: 32, padding: 0 }) } },
        ).with({ size: [46, 46], look: 'none' }),
      },
    ),

    ...barAndQuest,

    tipJarStates: timed(
      { Hide: 0, Show: 300 },
      {
        nodes: {
          jarBtn: button()
            .with({ size: [196, 60], label: '', padding: 0, tint: 'raised', shownIn: ['Show'] })
            .containing({ jar: tipJar }),
        },
      },
    ).with({ size: [196, 60], pin: 'bottomLeft', at: [8, 6], look: 'none' }),
    jarToolTip: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          bubble: column(
            { look: 'window', size: [220, 62], gap: 2, padding: 4 },
            {
              toGo: row(
                { gap: 5 },
                {
                  topText: text('400K', { size: [70, 26], fontSize: 20, color: 'gold', align: 'right' }),
                  words: label('until it is full', { size: [126, 26], fontSize: 17, align: 'left' }),
                },
              ),
              downText: text('100K / 500K', { size: [200, 20], fontSize: 16 }),
            },
          ),
        },
      },
    ).with({ size: [220, 62], pin: 'bottomLeft', at: [8, 72], look: 'none', overlaps: true }),
    pantrySelectStates: timed(sliding, {
      nodes: {
        pantrySelectBtn: button()
          .with({ size: [150, 60], label: '', padding: 0, tint: 'gold' })
          .containing({
            pantry: row(
              { gap: 4, pin: 'center' },
              {
                joker: thing('bento box', 42),
                words: label('Pantry', { fontSize: 19, size: [62, 28] }),
                statesIndication: timed(
                  { Idle: 0, UpdateIndicator: 250, HideIndicator: 0 },
                  {
                    nodes: {
                      ground: picture('badge', {
                        tint: 'stop',
                        size: [34, 26],
                        pin: 'center',
                        motion: 'pulse',
                        movesIn: ['UpdateIndicator'],
                      }),
                      valueTxt: text('3', { size: [32, 22], fontSize: 17, pin: 'center' }),
                    },
                  },
                ).with({ size: [34, 26], look: 'none' }),
              },
            ),
          }),
      },
    }).with({ size: [150, 60], pin: 'bottomRight', at: [8, 6], look: 'none' }),
    truckSounds: series('truckSound_{0}', 7, sound()),
  },
});

const green = (width: number, height: number, shownIn: readonly string[]) =>
  picture('tile', { tint: 'go', size: [width, height], pin: 'center', shownIn });
const bubbleLabels = states(['View', 'ShopAndPrep', 'Prep'], {
  go: green(100, 42, ['ShopAndPrep', 'Prep']),
  view: label('View', { fontSize: 20, size: [96, 30], pin: 'center', shownIn: ['View'] }),
  shop: label('Shop & cook', { fontSize: 15, size: [96, 30], pin: 'center', shownIn: ['ShopAndPrep'] }),
  cook: label('Serve!', { fontSize: 20, size: [96, 30], pin: 'center', shownIn: ['Prep'] }),
}).with({ size: [104, 46], look: 'none', pin: 'center' });
const customer = { Hide: 0, Default: 0, Intro: 400, IntroWithTips: 800, SelectLeft: 150, SelectRight: 150 } as const;
const bubble = { Hide: 0, Default: 0, Intro: 300 } as const;
const customerPlace = { size: [104, 104], look: 'none' } as const;
const bubblePlace = { size: [104, 252], look: 'none', overlaps: true } as const;
const drawnBubble = picture({ of: 'kitchen bubble' }, { size: [100, 96], at: [2, 0], motion: 'float' });
const chatBtn = button().with({ size: [104, 46], at: [0, 202], label: '', padding: 0, tint: 'raised' });
const dishInBubble = bare(64, 64, { at: [20, 8], motion: 'float' });
const tips = () => flyingCoins({ size: [100, 100], pin: 'center', shownIn: ['IntroWithTips'] });

/** The counter of one truck, with its dish, the ingredients before it and a customer at either side. */
export const craftingCraftPageContent = scene({
  path: 'Crafting/CraftPage/pageContent.object',
  max: 3,
  size: [852, 476],
  nodes: {
    cook: thing('woman cook', 146, { at: [108, 112], motion: ['breathe', 'float'] }),
    craftItemHolder: bare(232, 250, { at: [310, 4] }),
    arrowsStates: timed(
      { Hide: 0, Default: 0, Intro: 300 },
      {
        nodes: {
          dishLeftBtn: button().with({ size: [44, 52], at: [0, 0], label: '‹', fontSize: 40, padding: 0 }),
          dishRightBtn: button().with({ size: [44, 52], at: [284, 0], label: '›', fontSize: 40, padding: 0 }),
        },
      },
    ).with({ size: [328, 52], at: [262, 92], look: 'none', overlaps: true }),
    prize: column(
      { look: 'plate', size: [138, 112], at: [600, 104], gap: 2, padding: 4 },
      {
        coins: amount('coin', 'coinsText', text('50,000', { size: [84, 30], fontSize: 20, color: 'gold' })),
        points: row(
          { gap: 4 },
          { craftPointsHolder: bare(52, 52), pointsText: text('+20', { size: [58, 30], fontSize: 22, align: 'left' }) },
        ),
      },
    ),
    tableStates: timed(
      { Still: 0, Bounce: 400 },
      {
        nodes: {
          shelf: picture('bar', { tint: 'gold', size: [632, 14], at: [-6, 98] }),
          resourceContainer: layout({ size: [650, 104], at: [-15, 0], align: 'center', gap: 0, look: 'none' }),
        },
      },
    ).with({ size: [620, 112], at: [116, 262], look: 'none', motion: 'pulse', movesIn: ['Bounce'], overlaps: true }),

    leftCustomerStates: timed(customer, {
      nodes: { leftCustomerHolder: bare(100, 100, { at: [2, 0], motion: 'breathe' }), leftTips: tips() },
    }).with({ ...customerPlace, at: [0, 196] }),
    leftBubbleStates: timed(bubble, {
      nodes: {
        leftBubble: drawnBubble,
        leftBubbleStatesRightCustomerDishPlaceholder: dishInBubble,
        bubbleChatLeftButton: chatBtn.containing({ bubbleBtnStates: bubbleLabels }),
      },
    }).with({ ...bubblePlace, at: [0, 98] }),
    rightCustomerStates: timed(customer, {
      nodes: { rightCustomerHolder: bare(100, 100, { at: [2, 0], motion: 'breathe' }), rightTips: tips() },
    }).with({ ...customerPlace, at: [748, 196] }),
    rightBubbleStates: timed(bubble, {
      nodes: {
        rightBubble: drawnBubble,
        rightBubbleStatesRightCustomerDishPlaceholder: dishInBubble,
        bubbleChatRightButton: chatBtn.containing({
          bubbleBtnbubbleBtnStates: bubbleLabels.with({ id: 'bubbleBtnStates' }),
        }),
      },
    }).with({ ...bubblePlace, at: [748, 98] }),
  },
});

/** The dish on the counter, and the button that cooks it. */
export const craftingCraftPageItem = scene({
  path: 'Crafting/CraftPage/craftItem.object',
  max: 3,
  size: [232, 250],
  nodes: {
    craftItemStates: timed(
      { Default: 0, Intro: 350, Cook: 700 },
      {
        nodes: {
          rays: turningRays(260, { shownIn: ['Cook'] }),
          plate: picture({ of: 'kitchen plate' }, { size: [176, 46], at: [28, 140] }),
          dishHolder: bare(132, 132, { at: [50, 42], motion: 'pulse', movesIn: ['Cook'] }),
          readyStates: states(['Missing', 'Ready'], {
            steam: picture(
              { of: 'kitchen steam' },
              { size: [92, 60], at: [70, 24], shownIn: ['Ready'], motion: ['float', 'blink'] },
            ),
          }).with({ size: [232, 110], at: [0, 0], look: 'none', overlaps: true }),
        },
      },
    ).with({ size: [232, 186], at: [0, 0], look: 'none', overlaps: true }),
    sign: box(
      { look: 'plate', size: [232, 42], at: [0, 0] },
      { nameText: text('Hamburger', { size: [212, 34], fontSize: 24, color: 'gold', pin: 'center' }) },
    ),
    orderedStates: states(['Hide', 'Show'], {
      bell: thing('bellhop bell', 44, { at: [0, 0], shownIn: ['Show'], motion: 'pulse' }),
    }).with({ size: [44, 44], at: [184, 44], look: 'none', overlaps: true }),
    craftBtn: button('Up', 'DisBase')
      .with({ size: [220, 58], at: [6, 190], label: '', padding: 0, tint: 'go' })
      .containing({
        prepareButtonType: states(['Prepare', 'ShopAndPrepare'], {
          cookIt: label('Cook!', { fontSize: 30, size: [200, 42], pin: 'center', shownIn: ['Prepare'] }),
          shop: label('Shop & cook', { fontSize: 26, size: [200, 42], pin: 'center', shownIn: ['ShopAndPrepare'] }),
        }).with({ size: [220, 58], look: 'none', pin: 'center' }),
      }),
    pantrySelectToolTip: timed(
      { Hide: 150, Show: 250 },
      {
        nodes: {
          note: row(
            { look: 'badge', tint: 'stop', size: [92, 34], gap: 2, shownIn: ['Show'] },
            { joker: thing('bento box', 26), neededText: text('2 of 5', { size: [54, 24], fontSize: 16 }) },
          ),
        },
      },
    ).with({ size: [92, 34], at: [140, 168], look: 'none', overlaps: true }),
  },
});

const stars = Object.fromEntries(
  places.map((count) => [
    `stars${count}`,
    row(
      { gap: 0, pin: 'center', shownIn: [String(count)] },
      Object.fromEntries(places.slice(0, count).map((place) => [`star${place}`, thing('star', 12)])),
    ),
  ]),
) as {};
const perPlace = <const P extends string>(name: P, length: number) =>
  Object.fromEntries(places.map((place) => [`${name}${place}`, length])) as Record<
    `${P}${(typeof places)[number]}`,
    number
  >;
const events = (...names: readonly (readonly [state: string, event: string])[]) => ({
  Default: 'DEFAULT',
  ...Object.fromEntries(
    names.flatMap(([state, event]) => places.map((place) => [`${state}${place}`, `${event}_${place}`])),
  ),
});
/** An ingredient, and how many of it the player has and the dish needs. */
export const craftingCraftPageResource = scene({
  path: 'Crafting/CraftPage/resourceItem.object',
  root: 'layoutElement',
  max: 12,
  size: [104, 104],
  nodes: {
    resourceItemStates: timed(
      { Default: 0, Anim1: 220, Anim2: 280, Anim3: 340, Anim4: 400, Anim5: 460 },
      {
        nodes: {
          resourceBtn: button()
            .with({ size: [104, 104], at: [0, 0], label: '', padding: 0, tint: 'raised' })
            .containing({
              resourceImageStates: timed(
                { Default: 0, ...perPlace('Plate', 350), ...perPlace('Reappear', 250) },
                {
                  nodes: {
                    resourceImageHolder: bare(58, 58, {
                      at: [3, 0],
                      shownIn: ['Default', ...places.map((place) => `Reappear${place}`)],
                    }),
                  },
                },
              ).with({
                size: [64, 60],
                pin: 'top',
                at: [0, 5],
                look: 'none',
                on: events(['Plate', 'PLATE_ANIM'], ['Reappear', 'REAPPEAR']),
              }),
              resourceItemRarity: states(['1', '2', '3', '4', '5'], stars).with({
                size: [64, 12],
                pin: 'top',
                at: [0, 63],
                look: 'none',
              }),
              blackboard: states(['Unavailable', 'Available'], {
                lacking: picture('pill', { tint: 'stop', size: [84, 24], pin: 'center', shownIn: ['Unavailable'] }),
                there: picture('pill', { tint: 'go', size: [84, 24], pin: 'center', shownIn: ['Available'] }),
                counts: row(
                  { gap: 2, pin: 'center' },
                  {
                    resourceGainedQuantity: text('1', { size: [34, 20], fontSize: 16, align: 'right' }),
                    resourceRequiredQuantity: text('/ 1', { size: [36, 20], fontSize: 16, align: 'left' }),
                  },
                ),
              }).with({ size: [84, 24], pin: 'bottom', at: [0, 3], look: 'none' }),
            }),
        },
      },
    ).with({ size: [104, 104], at: [0, 0], look: 'none', on: events(['Anim', 'ANIM']) }),
    resourceItemSoundIntro: states(['Empty', 'On'], { introSound: sound() }).with({
      size: [1, 1],
      at: [0, 0],
      look: 'none',
    }),
    nameStates: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          resourceNameText: text('Tomatoes', { size: [120, 30], fontSize: 16, look: 'window', shownIn: ['Show'] }),
        },
      },
    ).with({ size: [120, 30], at: [-8, -30], look: 'none', overlaps: true }),
  },
});
