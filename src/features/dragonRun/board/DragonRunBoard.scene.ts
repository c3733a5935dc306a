import {
  box,
  button,
  clipped,
  column,
  holder,
  progress,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { shining, thing } from '#engine/scene/pieces';
import { pathNodes, pathSize, stepWheelNodes } from '../../common/barGames/board/boardPieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

export const dragonRunMainScreen = scene({
  path: 'DragonRun/TimePressureGame/sceneMain.object',
  root: 'popup',
  title: 'Dragon Run',
  nodes: {
    body: row(
      { gap: 14 },
      {
        side: column(
          { size: [200, 'fit'], gap: 8 },
          {
            ...stepWheelNodes,
            spinWheelBtn: button('Up', 'Dis').with({ label: 'Spin', size: [200, 54], fontSize: 28, tint: 'go' }),
            stock: row(
              { gap: 6 },
              {
                wheels: row(
                  { look: 'pill', size: [92, 44], gap: 6 },
                  { wheelIcon: thing('ferris wheel', 30), wheelsText: text('0', { fontSize: 24, size: [36, 30] }) },
                ),
                wheelBtn: button('Up', 'Dis').with({ label: 'Get more', size: [102, 44], fontSize: 18, padding: 0 }),
              },
            ),
          },
        ),
        place: column(
          { gap: 8, size: [pathSize[0], 'fit'] },
          {
            top: row(
              { size: [pathSize[0], 72], gap: 8 },
              {
                dragonHolder: holder(150, 72).with({ look: 'none' }),
                armour: row(
                  { look: 'pill', size: [74, 40], gap: 4 },
                  { shieldIcon: thing('shield', 28), shieldsText: text('0', { fontSize: 22, size: [28, 28] }) },
                ),
                way: column(
                  { gap: 4 },
                  {
                    boardText: text('Board {0} of {1}', { fontSize: 19, size: [150, 26] }),
                    progressBar: progress({ size: [150, 22], tint: 'gold' }),
                  },
                ),
                milestoneHolder: holder(84, 72).with({ look: 'none' }),
                tutorialBtn: button('Up', 'Dis').with({
                  label: '?',
                  size: [46, 46],
                  fontSize: 24,
                  padding: 0,
                  tint: 'raised',
                }),
              },
            ),
            boardPlace: box(
              { size: pathSize },
              {
                boardWindow: clipped(...pathSize).containing({
                  contentHolder: holder(...pathSize).with({ look: 'none', at: [0, 0], overlaps: true }),
                }),
                defenseShieldHolder: timed(
                  { Rest: 0, Defend: 1000 },
                  { nodes: { shield: shining('shield', 110, { pin: 'center', shownIn: ['Defend'] }) } },
                ).with({ size: [110, 110], pin: 'center', briefly: ['Defend'], overlaps: true }),
              },
            ),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});

export const dragonRunBoard = scene({
  path: 'DragonRun/Boards/board{1}.object',
  args: [1, 2, 3],
  max: 2,
  size: pathSize,
  nodes: pathNodes('person running facing right', 'person running'),
});

export const dragonRunDragon = scene({
  path: 'DragonRun/Dragon/sceneMain.object',
  size: [150, 72],
  nodes: {
    mood: timed(
      { Sleepy: 0, Angry: 0, Furious: 0, Strike: 1100 },
      {
        nodes: {
          face: thing('dragon face', 64, { pin: 'left', motion: 'shake', movesIn: ['Strike'] }),
          snore: thing('zzz', 26, { pin: 'topLeft', shownIn: ['Sleepy'], motion: 'float' }),
          anger: thing('anger symbol', 26, { pin: 'topLeft', shownIn: ['Angry'], motion: 'pulse' }),
          fire: thing('fire', 28, { pin: 'topLeft', shownIn: ['Furious'], motion: 'pulse' }),
          flames: thing('fire', 66, { pin: 'left', at: [34, 0], shownIn: ['Strike'], motion: 'pulse', overlaps: true }),
          sparks: sparks({ size: [150, 72], pin: 'center', shownIn: ['Strike'] }),
        },
      },
    ).with({ size: [150, 72], pin: 'center', flow: 'stack', briefly: ['Strike'] }),
    timer: states(['Hide', 'Show'], {
      digits: row(
        { look: 'pill', tint: 'black', size: [84, 26], padding: 0, pin: 'center' },
        { timeText: text('00:00:00', { fontSize: 16, size: [78, 20] }) },
      ),
    }).with({ size: [84, 26], pin: 'right', at: [0, 10] }),
    extraTime: timed(
      { Rest: 0, Show: 900 },
      {
        nodes: {
          extraTimeText: text('+{0} min', {
            fontSize: 18,
            color: 'gold',
            size: [84, 24],
            pin: 'center',
            shownIn: ['Show'],
            motion: 'springIn',
          }),
        },
      },
    ).with({ size: [84, 24], pin: 'right', at: [0, -18], briefly: ['Show'] }),
  },
});

export const dragonRunTutorial = howToPlayScene('DragonRun/Tutorial/tutorial.object', {
  pages: lessonPages([
    ['ferris wheel', 'Spin any machine to fill the bar. A full bar gives you wheels.'],
    ['person running', 'Each wheel tells how far you run. The tile on which you land pays!'],
    ['dragon face', 'When its time is over, the dragon throws you back. Shields hold it off.'],
    ['trophy', 'The last tile of each board pays a big prize.'],
  ]),
});

export const dragonRunOutOfWheels = messageScene('DragonRun/Wheels/outOfWheels.object', {
  title: 'Out of wheels',
  art: { hero: thing('ferris wheel', 120) },
  buttons: { leaveBtn: calmBtn('Spin'), buyBtn: goBtn('Get wheels') },
});
