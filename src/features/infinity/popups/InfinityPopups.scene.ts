import { box, button, column, label, progress, row, scene, series, states, text, timed } from '#engine/scene/contract';
import { bare, thing, turningRays } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { toasterSize } from '../../common/sidebar/widgetScene';
import { howToPlayScene } from '../../common/tutorials/howToPlayScene';

/** Each theme has its own. */
export const missionPopup = scene({
  path: '{InfinityCommon}/MissionPopup/sceneMissionPopup.object',
  root: 'popup',
  nodes: {
    titleText: text('WARM UP', { fontSize: 30 }),
    card: timed(
      { Whole: 0, Crumble: 600 },
      {
        nodes: {
          contentStates: states(['Content', 'Information'], {
            content: column(
              { size: [460, 250], gap: 10, at: [0, 0], shownIn: ['Content'] },
              {
                badgeHolder: bare(130, 130),
                missionProgress: progress({ size: [380, 30], tint: 'gold' }),
                progressText: text('0 / 30', { fontSize: 24, size: [380, 32] }),
                missionTooltip: states(['Hide', 'Show'], {
                  tooltipWords: label('Play any machine: each paid spin counts.', {
                    fontSize: 18,
                    size: [450, 26],
                    at: [0, 0],
                    shownIn: ['Show'],
                  }),
                }).with({ size: [450, 26] }),
              },
            ),
            information: column(
              { size: [460, 250], gap: 12, at: [0, 0], shownIn: ['Information'] },
              {
                nameText: text('WARM UP', { fontSize: 28, color: 'gold', size: [440, 36] }),
                informationText: text('Spin 30 times', { fontSize: 24, lines: 2, size: [440, 64] }),
                anyMachine: label('Play any machine. Each spin that you pay for counts.', {
                  fontSize: 19,
                  lines: 2,
                  size: [430, 52],
                }),
                backBtn: calmBtn('Back').with({ size: [140, 46] }),
              },
            ),
          }).with({ size: [460, 250] }),
        },
      },
    ).with({ size: [460, 250] }),
    choices: row(
      { gap: 12 },
      {
        informationBtn: button('Up', 'Dis').with({ size: [56, 56], label: 'i', fontSize: 26, tint: 'raised' }),
        skipBtn: button('Up', 'Dis')
          .with({ size: [196, 56], label: '', tint: 'gold', flow: 'row', gap: 4 })
          .containing({
            card: thing('next track button', 32),
            skipText: text('Skip (2)', { fontSize: 22, size: [128, 32] }),
          }),
        playBtn: goBtn('Play').with({ size: [170, 56] }),
      },
    ),
    closeBtn: button('Up', 'Dis'),
  },
});

const logoArt = {
  backgroundHolder: bare(150, 130, { at: [0, 0] }),
  logoHolder: bare(110, 110, { at: [110, 30] }),
};
export const boardWelcome = messageScene('{InfinityCommon}/Popups/welcome.object', {
  title: 'A new board!',
  art: { picture: box({ size: [220, 140] }, logoArt), rewardHolder: bare(470, 84) },
  buttons: { startBtn: goBtn('Let me play!') },
});
export const boardComplete = messageScene('{InfinityCommon}/Popups/complete.object', {
  title: 'Board complete!',
  art: {
    trophy: box(
      { size: [470, 124] },
      { rays: turningRays(240), logoHolder: bare(120, 120, { pin: 'center', motion: 'springIn' }) },
    ),
    rewardHolder: bare(470, 84),
  },
  buttons: { collectBtn: goBtn('Collect') },
});

export const infinityTutorial = howToPlayScene('InfinityCommon/Tutorial/tutorial.object', {
  pageHolder: bare(480, 250),
});
export const tutorialPageItem = scene({
  path: 'InfinityCommon/Tutorial/pageItem.object',
  max: 8,
  size: [480, 250],
  nodes: {
    page: column(
      { size: [480, 250], gap: 14, at: [0, 0] },
      { imageHolder: bare(150, 150), pageText: text('Throw the dice.', { fontSize: 22, lines: 3, size: [450, 84] }) },
    ),
  },
});
const spiritsPage = (words: string) => label(words, { fontSize: 22, lines: 3, size: [450, 84] });
export const spiritsFirstPage = scene({
  path: 'MysticalSpiritsInfinity/Tutorial/page0Item.object',
  size: [480, 250],
  nodes: {
    page: column(
      { size: [480, 250], gap: 14, at: [0, 0] },
      {
        rewardHolder: bare(220, 150).with({ id: 'itemHolder' }),
        words: spiritsPage('Be the first at the flag: it pays the big prize, and opens the next board.'),
      },
    ),
  },
});
export const spiritsPageItem = scene({
  path: 'MysticalSpiritsInfinity/Tutorial/page{1}Item.object',
  args: [1],
  max: 7,
  size: [480, 250],
  nodes: {
    page: column(
      { size: [480, 250], gap: 14, at: [0, 0] },
      {
        pictures: row({ gap: 20 }, { wheel: thing('ferris wheel', 120), target: thing('bullseye', 120) }),
        words: spiritsPage(
          'Spin the wheel, and stop it when you like. A mission holds you up until it is done or skipped.',
        ),
      },
    ),
  },
});

/** The three boards of the wheel game. */
export const infinityMap = scene({
  path: 'MysticalSpiritsInfinity/Map/map.object',
  root: 'popup',
  title: 'Your way',
  nodes: {
    boards: row(
      { gap: 14 },
      {
        boardStates: series(
          'board_{0}',
          3,
          states(['Locked', 'Current', 'Done'], {
            plate: column(
              { look: 'card', size: [200, 230], gap: 8, at: [0, 0] },
              {
                numberTexts: text('Board {0}', { fontSize: 22, size: [170, 30] }),
                prizeHolders: bare(160, 90),
              },
            ),
            lock: thing('locked', 48, { pin: 'bottom', at: [0, 14], shownIn: ['Locked'] }),
            here: thing('ghost', 52, { pin: 'bottom', at: [0, 12], shownIn: ['Current'], motion: 'float' }),
            done: thing('check mark button', 48, { pin: 'bottom', at: [0, 14], shownIn: ['Done'] }),
          }).with({ size: [200, 230] }),
        ),
      },
    ),
    playBtn: goBtn('Play'),
    closeBtn: button(),
  },
});

export const infinityWidgetToaster = scene({
  path: 'WidgetSidebar/Toasters/infinity.object',
  size: [toasterSize.width, 214],
  nodes: {
    card: column(
      { look: 'window', size: [toasterSize.width, 214], gap: 6, padding: 10 },
      {
        logoHolder: bare(56, 56),
        labelText: text('Throw the dice!', { fontSize: 17, size: [230, 44], lines: 2 }),
        playBtn: button('Up', 'Dis').with({
          size: [180, 44],
          fontSize: 20,
          padding: 0,
          label: 'To the board',
          tint: 'go',
        }),
        skipStates: states(['Hide', 'Show'], {
          skipBtn: button('Up', 'Dis').with({
            size: [180, 40],
            fontSize: 18,
            padding: 0,
            label: 'Skip the mission',
            at: [0, 0],
            shownIn: ['Show'],
          }),
        }).with({ size: [180, 40] }),
      },
    ),
  },
});
