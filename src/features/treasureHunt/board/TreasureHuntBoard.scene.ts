import {
  box,
  button,
  column,
  holder,
  label,
  picture,
  progress,
  row,
  scene,
  sparks,
  text,
  timed,
} from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { shining, thing } from '#engine/scene/pieces';
import { pathNodes, pathSize, stepWheelNodes } from '../../common/barGames/board/boardPieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

export const treasureHuntMain = scene({
  path: 'TreasureHunt/MainScene/scene.object',
  root: 'popup',
  title: 'Treasure Hunt',
  nodes: {
    body: row(
      { gap: 14 },
      {
        side: column(
          { size: [200, 'fit'], gap: 8 },
          {
            ...stepWheelNodes,
            spinBtn: button('Up', 'Dis').with({ label: 'Spin', size: [200, 54], fontSize: 28, tint: 'go' }),
            stock: row(
              { gap: 6 },
              {
                wheels: row(
                  { look: 'pill', size: [92, 44], gap: 6 },
                  { wheelIcon: thing('ferris wheel', 30), wheelsText: text('0', { fontSize: 24, size: [36, 30] }) },
                ),
                extraKeyBtn: button('Up', 'Dis').with({ label: 'Get more', size: [102, 44], fontSize: 18, padding: 0 }),
              },
            ),
          },
        ),
        place: column(
          { gap: 8, size: [pathSize[0], 'fit'] },
          {
            top: row(
              { size: [pathSize[0], 72], gap: 10 },
              {
                chest: thing('treasure chest', 56, { motion: 'float' }),
                goalWords: label('The guardian keeps', { fontSize: 20, size: [210, 28] }),
                guardianPrizeHolder: holder(110, 72).with({ look: 'none' }),
                tutorialBtn: button('Up', 'Dis').with({
                  label: '?',
                  size: [46, 46],
                  fontSize: 24,
                  padding: 0,
                  tint: 'raised',
                }),
              },
            ),
            stage: box(
              { size: pathSize },
              {
                content: holder(...pathSize).with({ look: 'none', at: [0, 0] }),
                transition: timed(
                  { Rest: 0, Travel: 700 },
                  {
                    nodes: {
                      dark: picture('dim', { size: pathSize, pin: 'center', shownIn: ['Travel'] }),
                      steps: thing('footprints', 120, { pin: 'center', shownIn: ['Travel'], motion: 'hop' }),
                    },
                  },
                ).with({ size: pathSize, pin: 'center', briefly: ['Travel'], overlaps: true }),
              },
            ),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});

const boardScene = (name: string, ground: Looks['tint']) =>
  scene({
    path: `TreasureHunt/Boards/TileSpot${name}.object`,
    size: pathSize,
    nodes: pathNodes('person running facing right', 'person running', ground),
  });
export const islandBoard = boardScene('Island', 'line');
export const volcanoBoard = boardScene('Volcano', 'stop');
export const jungleBoard = boardScene('Jungle', 'go');

export const treasureHuntMiniGame = scene({
  path: 'TreasureHunt/MiniGame/sceneGame.object',
  size: pathSize,
  nodes: {
    ground: picture('tile', { size: pathSize, tint: 'night', pin: 'center' }),
    hero: timed(
      { Stand: 0, Shoot: 350 },
      {
        nodes: {
          bow: thing('bow and arrow', 110, { pin: 'center', motion: 'shake', movesIn: ['Shoot'] }),
          flash: thing('collision', 60, { pin: 'right', shownIn: ['Shoot'], motion: 'springIn' }),
        },
      },
    ).with({ size: [130, 130], pin: 'left', at: [40, 20], flow: 'stack', briefly: ['Shoot'] }),
    monster: timed(
      { Stand: 0, Hit: 350, Defeated: 900 },
      {
        nodes: {
          guardian: thing('ogre', 150, { pin: 'center', shownIn: ['Stand', 'Hit'], motion: 'shake', movesIn: ['Hit'] }),
          wound: thing('collision', 80, { pin: 'center', shownIn: ['Hit'], motion: 'springIn' }),
          rest: thing('skull', 120, { pin: 'center', shownIn: ['Defeated'], motion: 'springIn' }),
          stars: sparks({ size: [170, 170], pin: 'center', shownIn: ['Defeated'] }),
        },
      },
    ).with({ size: [170, 170], pin: 'right', at: [40, 20], flow: 'stack', briefly: ['Hit', 'Defeated'] }),
    healthBar: progress({ size: [300, 26], tint: 'stop', pin: 'top', at: [0, 14] }),
    healthText: text('Damage {0} of {1}', { fontSize: 18, size: [280, 24], pin: 'top', at: [0, 15], overlaps: true }),
    shotPrizeHolder: holder(120, 90).with({ look: 'none', pin: 'center', at: [0, 20] }),
  },
});

export const treasureHuntIntroduction = messageScene('TreasureHunt/IntroductionPopup/scene.object', {
  title: 'Treasure Hunt',
  art: { hero: shining('treasure chest', 120) },
  buttons: { okBtn: goBtn('Play') },
});
export const treasureHuntOutOfWheels = messageScene('TreasureHunt/Popups/outOfWheels.object', {
  title: 'Out of wheels',
  art: { hero: thing('ferris wheel', 120) },
  buttons: { noBtn: calmBtn('Spin'), yesBtn: goBtn('Get wheels') },
});
export const treasureHuntTutorial = howToPlayScene('TreasureHunt/Tutorial/scene.object', {
  pages: lessonPages([
    ['ferris wheel', 'Each wheel tells how many spots you jump. Some of them pay!'],
    ['shield', 'Some spots raise the prize that the guardian keeps.'],
    ['ogre', 'At the end of the board, your wheels fire at the guardian. Defeat him for the big prize!'],
  ]),
});
