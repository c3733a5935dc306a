import {
  box,
  button,
  column,
  label,
  picture,
  progress,
  row,
  scene,
  series,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing, turningRays } from '#engine/scene/pieces';
import { fromTop } from '../common/barGames/panel/gamePanelScene';
import { clockNodes } from '../common/scene/clockNodes';
import { toasterSize, widgetScene } from '../common/sidebar/widgetScene';
import { gamePanelSize } from '../common/sidePanel/panelLayout';
import { howToPlayScene, lessonPages } from '../common/tutorials/howToPlayScene';

const small = { size: [48, 48], fontSize: 30, padding: 0 } as const;

// The map.

const houses = [
  ['bank', 'Bank'],
  ['hotel', 'Hotel'],
  ['classical building', 'Museum'],
  ['castle', 'Castle'],
] as const;
const houseStep = 208;
const townSize = [4 * houseStep, 456] as const;
const houseTop = 130;

const house = ([of, name]: (typeof houses)[number], place: number) =>
  states(['Closed', 'Opened', 'Robbed', 'Hidden'], {
    rays: turningRays(220, { at: [0, -14], shownIn: ['Opened'] }),
    building: thing(of, 150, { at: [29, 14], shownIn: ['Closed', 'Opened', 'Robbed'] }),
    secret: thing('white question mark', 110, { at: [49, 34], shownIn: ['Hidden'], motion: 'float' }),
    lock: thing('locked', 50, { at: [79, 96], shownIn: ['Closed'] }),
    open: thing('unlocked', 56, { at: [76, 92], shownIn: ['Opened'], motion: 'pulse' }),
    done: thing('check mark button', 54, { at: [77, 94], shownIn: ['Robbed'], motion: 'springIn' }),
    name: label(name, { size: [190, 28], fontSize: 20, at: [9, 168], shownIn: ['Closed', 'Opened', 'Robbed'] }),
    unknown: label('Secret safe', { size: [190, 28], fontSize: 20, at: [9, 168], shownIn: ['Hidden'] }),
  }).with({ size: [houseStep, 200], at: [houseStep * place, houseTop], look: 'none', flow: 'stack' });
const bubbleText = (words: string, state: string) =>
  label(words, { fontSize: 18, size: [250, 44], lines: 2, pin: 'center', shownIn: [state] });

const bagWords = () => label('A bag of up to', { fontSize: 15, size: [180, 20] });

export const zirirUvireMap = scene({
  path: 'ZirirUvire/Map/scene.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    ground: picture('backdrop', { size: ['fill', 'fill'] }),
    moon: thing('full moon', 90, { pin: 'topRight', at: [70, 90], opacity: 0.7 }),
    content: bare('fill', 640, { at: [0, 0], flow: 'stack' }).containing({
      town: box(
        { size: townSize, pin: 'bottom', at: [0, 30] },
        {
          street: picture('pill', { size: [townSize[0], 18], tint: 'raised', at: [0, townSize[1] - 40] }),
          houseStates: box(
            { size: [townSize[0], houseTop + 206], at: [0, 0] },
            {
              house1: house(houses[0], 0),
              house2: house(houses[1], 1),
              house3: house(houses[2], 2),
              house4: house(houses[3], 3),
            },
          ),
          buttonRow: row(
            { gap: 0, size: [townSize[0], 200], at: [0, houseTop] },
            {
              safeButtons: series(
                'safe_{0}',
                4,
                button().with({ size: [houseStep, 200], look: 'none', label: '', overlaps: true }),
                1,
              ),
            },
          ),
          prizes: box(
            { size: [townSize[0], 122], at: [0, 0] },
            {
              plates: row(
                { gap: 16, size: [townSize[0], 122] },
                {
                  prize1: box(
                    { look: 'field', size: [192, 118] },
                    { words1: bagWords(), reward1: bare(180, 84, { overlaps: true }) },
                  ),
                  prize2: box(
                    { look: 'field', size: [192, 118] },
                    { words2: bagWords(), reward2: bare(180, 84, { overlaps: true }) },
                  ),
                  prize3: box(
                    { look: 'field', size: [192, 118] },
                    { words3: bagWords(), reward3: bare(180, 84, { overlaps: true }) },
                  ),
                  grand: box(
                    { look: 'tile', tint: 'gold', size: [192, 118] },
                    {
                      grandWords: label('Rob all three', { fontSize: 15, size: [180, 20], color: 'night' }),
                      reward4: bare(180, 84, { overlaps: true }),
                    },
                  ),
                },
              ),
            },
          ),
          character: timed(
            { WAIT: 0, TO_BOARD_0: 900, TO_BOARD_1: 900, TO_BOARD_2: 900, HIDE: 200 },
            {
              nodes: {
                waiting: thing('ninja', 86, { pin: 'center', shownIn: ['WAIT'], motion: 'float' }),
                running: thing('ninja', 86, {
                  pin: 'center',
                  shownIn: ['TO_BOARD_0', 'TO_BOARD_1', 'TO_BOARD_2'],
                  motion: 'hop',
                }),
              },
            },
          ).with({ size: [90, 90], at: [4, townSize[1] - 112], look: 'none', flow: 'stack', overlaps: true }),
          dialogBubble: timed(
            { HIDE: 200, SHOW: 3200 },
            {
              nodes: {
                bubble: box(
                  { look: 'field', size: [270, 56], shownIn: ['SHOW'], flow: 'stack', motion: 'springIn' },
                  {
                    bubbleText: states(['TEXT_0', 'TEXT_1', 'TEXT_2', 'TEXT_3'], {
                      first: bubbleText('Each spin brings me nearer to the code!', 'TEXT_0'),
                      second: bubbleText('Psst! This safe is full of gold.', 'TEXT_1'),
                      third: bubbleText('Three safes, and the whole town is ours.', 'TEXT_2'),
                      fourth: bubbleText('I hear digits... Keep spinning!', 'TEXT_3'),
                    }).with({ size: [250, 44], look: 'none', flow: 'stack', pin: 'center' }),
                  },
                ),
              },
            },
          ).with({ size: [270, 56], at: [60, townSize[1] - 160], look: 'none', briefly: ['SHOW'], overlaps: true }),
        },
      ),
      topBar: box(
        { size: ['fill', 64], at: [0, 0], look: 'bar' },
        {
          name: picture({ words: 'Safe Heist' }, { size: [220, 50], pin: 'left', at: [14, 0] }),
          timerStates: states(['Calm', 'Alert'], {
            clock: thing('alarm clock', 34, { pin: 'left', motion: 'shake', movesIn: ['Alert'] }),
            timerText: text('2d 05h', { size: [104, 32], fontSize: 22, pin: 'right' }),
          }).with({ size: [144, 40], pin: 'center', look: 'none' }),
          tools: row(
            { pin: 'right', at: [12, 0], gap: 8 },
            {
              tutorialBtn: button().with({ ...small, label: '?' }),
              closeBtn: button().with({ ...small, label: '×' }),
            },
          ),
        },
      ),
    }),
    mapMusic: states(['Play', 'Stop'], { townMusic: sound() }).with({ size: [1, 1], at: [0, 0], look: 'none' }),
  },
});

// A safe.

const bagSize = [176, 160] as const;
export const zirirUvireBoard = scene({
  path: 'ZirirUvire/Boards/sceneBoard{1}.object',
  args: [2, 3, 4],
  root: 'popup',
  title: 'Rob the Safe!',
  nodes: {
    lootText: states(['Show', 'Hide'], {
      words: label('Grab one bag, and run!', { fontSize: 22, size: [480, 30], shownIn: ['Show'] }),
    }).with({ size: [480, 32], look: 'none' }),
    vault: box(
      { size: [3 * bagSize[0] + 16, 2 * bagSize[1] + 8], look: 'field' },
      {
        bagGrid: box(
          { size: [3 * bagSize[0], 2 * bagSize[1]], columns: 3, gap: 0 },
          {
            bags: series(
              'bag_{0}',
              6,
              timed(
                { UP: 0, ATTRACT: 700, SHOW_REWARD: 500, WIN: 400, LOSE: 300 },
                {
                  nodes: {
                    shine: turningRays(150, { shownIn: ['SHOW_REWARD', 'WIN'] }),
                    sack: thing('money bag', 112, {
                      pin: 'top',
                      at: [0, 8],
                      motion: ['pulse', 'shake'],
                      movesIn: ['ATTRACT', 'SHOW_REWARD', 'WIN'],
                    }),
                    rewardNodes: states(['DEFAULT', 'WIN_ALL'], {
                      rewardTexts: text('100K', {
                        fontSize: 26,
                        size: [150, 34],
                        color: 'gold',
                        pin: 'center',
                        shownIn: ['DEFAULT'],
                      }),
                      allWords: label('ALL BAGS!', {
                        fontSize: 24,
                        size: [150, 34],
                        color: 'gold',
                        pin: 'center',
                        shownIn: ['WIN_ALL'],
                      }),
                    }).with({
                      size: [150, 36],
                      pin: 'bottom',
                      at: [0, 4],
                      look: 'none',
                      flow: 'stack',
                      shownIn: ['SHOW_REWARD', 'WIN', 'LOSE'],
                    }),
                    shade: picture('dim', { size: bagSize, at: [0, 0], shownIn: ['LOSE'], opacity: 0.6 }),
                    bagBtns: button('Dis', 'Up').with({ size: bagSize, at: [0, 0], look: 'none', label: '' }),
                  },
                },
              ).with({ size: bagSize, look: 'none', flow: 'stack', briefly: ['ATTRACT'] }),
              1,
            ),
          },
        ),
        door: timed(
          { Shut: 0, Open: 600 },
          {
            nodes: {
              steel: picture('tile', {
                tint: 'line',
                size: [3 * bagSize[0] + 16, 2 * bagSize[1] + 8],
                pin: 'center',
                shownIn: ['Shut'],
              }),
              wheel: thing('locked', 150, { pin: 'center', shownIn: ['Shut'] }),
            },
          },
        ).with({
          size: [3 * bagSize[0] + 16, 2 * bagSize[1] + 8],
          at: [0, 0],
          look: 'none',
          flow: 'stack',
          overlaps: true,
        }),
      },
    ),
    soundBgBoard: states(['Play', 'Stop'], { boardMusic: sound() }).with({ size: [1, 1], at: [0, 0], look: 'none' }),
  },
});

export const zirirUvireBoardComplete = scene({
  path: 'ZirirUvire/BoardComplete/scene.object',
  root: 'popup',
  title: 'Safe Cracked!',
  nodes: {
    body: column(
      { gap: 14, size: [460, 'fit'] },
      {
        loot: shining('money bag', 120),
        boardText: text('This was safe {0} of 3.', { fontSize: 20, size: [440, 30] }),
        rewardsHolder: bare(420, 110),
        collectBtn: button('Up', 'Dis').with({ label: 'Collect', size: [220, 60], fontSize: 26, tint: 'go' }),
      },
    ),
  },
});

// The secret safe.

export const extraBoardUncovered = scene({
  path: 'ZirirUvire/ExtraBoardUncoveredPopup/scene.object',
  root: 'popup',
  title: 'A Secret Safe!',
  nodes: {
    popup: states(['Hide', 'Show'], {
      body: column(
        { gap: 14, size: [460, 320], shownIn: ['Show'] },
        {
          hero: shining('castle', 140),
          words: label('You have found a fourth safe, and nobody guards it.', {
            fontSize: 22,
            size: [440, 60],
            lines: 2,
          }),
          okBtn: button().with({ label: 'Show me', size: [220, 60], fontSize: 26, tint: 'go' }),
        },
      ),
    }).with({ size: [460, 320], look: 'none' }),
  },
});
export const extraBoardBuy = scene({
  path: 'ZirirUvire/ExtraBoardBuyPopup/scene.object',
  root: 'popup',
  title: 'Rob the Secret Safe',
  nodes: {
    body: column(
      { gap: 12, size: [480, 'fit'] },
      {
        hero: thing('castle', 110),
        words: label('Take one of its six bags, with up to', { fontSize: 20, size: [440, 28] }),
        rewardNode: bare(440, 100),
        extras: row(
          { gap: 8 },
          { andWords: label('You also get', { fontSize: 18, size: [120, 26] }), benefitIconHolder: bare(260, 66) },
        ),
        buyBtn: button()
          .with({ label: '', size: [240, 62], tint: 'go' })
          .containing({ costText: text('$2.99', { fontSize: 28, size: [220, 38] }) }),
      },
    ),
    closeBtn: button(),
  },
});

export const zirirUvireTutorial = howToPlayScene('ZirirUvire/Tutorial/scene.object', {
  pages: lessonPages([
    ['input numbers', 'Spins crack the code of a safe, digit by digit.'],
    ['money bag', 'The whole code opens the safe. Grab one of its bags!'],
    ['trophy', 'Rob all three safes in time, and the town pays its grand prize.'],
  ]),
});

/** What a new player is told of the map. */
export const zirirUvireWalkthrough = scene({
  path: 'ZirirUvire/Walkthrough/scene.object',
  root: 'popup',
  title: 'Safe Heist',
  nodes: {
    body: column(
      { gap: 10, size: [480, 'fit'] },
      {
        hero: shining('ninja', 110),
        words: label('Three safes, and this for whoever robs them all:', { fontSize: 20, size: [470, 30] }),
        rewardsHolder: bare(440, 96),
        timeText: text('You have {0}.', { fontSize: 20, size: [440, 30], color: 'gold' }),
        okBtn: button().with({ label: "Let's go!", size: [220, 60], fontSize: 26, tint: 'go' }),
      },
    ),
  },
});

// Beside a machine.

const [panelWidth, panelHeight] = gamePanelSize;
export const codeLength = 4;
const digit = { size: [26, 36], gap: 1 } as const;

export const zirirUvirePanel = scene({
  path: 'ZirirUvire/ProgressionPanel/progressionPanel.object',
  size: gamePanelSize,
  nodes: {
    window: picture('window', { size: gamePanelSize, at: [0, 0] }),
    logo: picture({ words: 'Heist' }, { size: [104, 36], ...fromTop(4) }),
    infoBtn: button().with({ label: 'i', look: 'circle', size: [28, 28], fontSize: 16, padding: 0, at: [88, 42] }),
    thief: sprite({ of: 'ninja' }, { size: [50, 50], at: [30, 40] }),
    digitRow: row(
      { gap: digit.gap, size: [panelWidth, digit.size[1]], at: [0, 94] },
      {
        digits: series(
          'digit_{0}',
          codeLength,
          timed(
            { DEFAULT: 0, INIT: 200, COMPLETE: 400, COMPLETED: 0 },
            {
              nodes: {
                plain: picture('tile', { size: digit.size, pin: 'center', tint: 'night', shownIn: ['DEFAULT'] }),
                current: picture('tile', { size: digit.size, pin: 'center', tint: 'accent', shownIn: ['INIT'] }),
                cracked: picture('tile', {
                  size: digit.size,
                  pin: 'center',
                  tint: 'gold',
                  shownIn: ['COMPLETE', 'COMPLETED'],
                }),
                glitter: sparks({ size: digit.size, pin: 'center', shownIn: ['COMPLETE'] }),
                digitTexts: text('*', { size: [24, 30], fontSize: 24, pin: 'center' }),
              },
            },
          ).with({ size: digit.size, look: 'none', flow: 'stack', briefly: ['COMPLETE'] }),
        ),
      },
    ),
    barRow: row(
      { gap: digit.gap, size: [panelWidth, 10], at: [0, 132] },
      {
        bars: series(
          'bar_{0}',
          codeLength,
          states(['OFF', 'ON'], {
            digitBars: progress({ size: [26, 10], tint: 'gold', at: [0, 0] }),
            glow: sparks({ size: [26, 10], at: [0, 0], shownIn: ['ON'] }),
          }).with({ size: [26, 10], look: 'none' }),
        ),
      },
    ),
    infoTooltip: timed(
      { Tip: 0, Show: 300 },
      {
        nodes: {
          tipText: text('Spin to crack the code!', { fontSize: 14, size: [110, 38], lines: 2, pin: 'center' }),
        },
      },
    ).with({ size: [112, 40], look: 'none', ...fromTop(144) }),
    booster: states(['Hide', 'Show'], {
      plate: row(
        { look: 'pill', size: [112, 24], gap: 1, padding: 2, shownIn: ['Show'] },
        {
          multiplierText: text('x2', { fontSize: 14, size: [24, 18], color: 'gold' }),
          ...clockNodes(13, [20, 18]),
        },
      ),
    }).with({ size: [112, 24], look: 'none', ...fromTop(184) }),
    alarm: states(['Calm', 'Alert'], {
      clock: thing('alarm clock', 30, { pin: 'center', shownIn: ['Alert'], motion: 'shake' }),
    }).with({ size: [30, 30], at: [4, 42], look: 'none' }),
    bottomStates: states(['Map', 'Ready', 'Secret'], {
      goToBoardBtn: button().with({
        label: 'Map',
        size: [108, 42],
        tint: 'raised',
        fontSize: 22,
        padding: 0,
        shownIn: ['Map'],
      }),
      robBtn: button().with({
        label: 'Rob it!',
        size: [108, 42],
        tint: 'go',
        fontSize: 22,
        padding: 0,
        shownIn: ['Ready'],
        motion: 'pulse',
      }),
      offerBtn: button().with({
        label: 'Secret!',
        size: [108, 42],
        tint: 'gold',
        fontSize: 22,
        padding: 0,
        shownIn: ['Secret'],
      }),
    }).with({ size: [108, 42], look: 'none', flow: 'stack', ...fromTop(panelHeight - 50) }),
    flyLayer: bare(panelWidth, panelHeight, { at: [0, 0], overlaps: true }),
  },
});

export const zirirUvireFlyItem = scene({
  path: 'ZirirUvire/ProgressionPanel/flyItem.object',
  size: [44, 44],
  nodes: {
    token: timed(
      { Hide: 0, ItemOn: 250, ItemFly: 400, ItemFlyEnd: 150 },
      {
        nodes: {
          coin: picture('coin', { size: [44, 44], pin: 'center', motion: 'springIn' }),
          valueText: text('7', { fontSize: 26, size: [40, 34], pin: 'center', color: 'night' }),
        },
      },
    ).with({ size: [44, 44], at: [0, 0], look: 'none', flow: 'stack', overlaps: true }),
  },
});

// The widget.

export const zirirUvireWidget = widgetScene('ZirirUvire/Widget/widget.object', {
  looks: states(['Available', 'Boosted', 'Tooltip'], {
    profileHolder: bare(44, 44, { pin: 'top', at: [0, 4], shownIn: ['Available', 'Boosted'] }),
    tooltipText: text('Halfway there!', {
      fontSize: 14,
      size: [74, 42],
      lines: 2,
      color: 'gold',
      pin: 'top',
      at: [0, 4],
      shownIn: ['Tooltip'],
    }),
    rocket: thing('rocket', 24, { pin: 'topRight', shownIn: ['Boosted'], motion: 'pulse' }),
    progressContainer: bare(72, 24, { pin: 'bottom', at: [0, 4] }),
  }).with({ size: [76, 74], pin: 'center', look: 'none', flow: 'stack' }),
});
export const zirirUvireWidgetProgress = scene({
  path: 'ZirirUvire/Widget/progress.object',
  size: [72, 24],
  nodes: {
    bar: progress({ size: [72, 22], tint: 'gold', at: [0, 1] }).containing({
      codeText: text('73**', { fontSize: 16, size: [68, 20] }),
    }),
  },
});
export const zirirUvireFlyingDigit = scene({
  path: 'ZirirUvire/Widget/flyingDigit.object',
  max: 2,
  size: [56, 56],
  nodes: {
    coin: picture('coin', { size: [56, 56], at: [0, 0] }),
    digitText: text('7', { fontSize: 32, size: [50, 42], color: 'night' }),
  },
});
export const zirirUvireToaster = scene({
  path: 'ZirirUvire/Widget/toaster.object',
  size: [toasterSize.width, toasterSize.height],
  look: 'panel',
  flow: 'column',
  gap: 6,
  nodes: {
    logoHolder: bare(76, 76),
    labelText: text('Crack the code of the safe!', { size: [236, 46], lines: 2, fontSize: 18 }),
    boosterText: text('', { size: [236, 22], fontSize: 16, color: 'gold' }),
    playBtn: button()
      .with({ size: [170, 48], tint: 'go', flow: 'row', padding: 0, label: '' })
      .containing({
        buttonImageHolder: bare(30, 30),
        playLabel: label('To the map', { fontSize: 20, size: [110, 28] }),
      }),
  },
});
