import { column, scene, text } from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

const prizeScene = (name: string, title: string, hero: string) =>
  scene({
    path: `{ReadySetShowMaze}/MazePopups/${name}.object`,
    root: 'popup',
    title,
    nodes: {
      body: column(
        { gap: 12, size: [440, 'fit'] },
        {
          hero: shining(hero, 96),
          prizeText: text('Behind the door', { fontSize: 22, size: [420, 30] }),
          prizesHolder: bare(400, 124),
          collectBtn: goBtn('Collect'),
        },
      ),
    },
  });

export const mazeRewardPopup = prizeScene('reward', 'You found it!', 'wrapped gift');
export const mazeChestRewardPopup = prizeScene('chestReward', 'You found a box!', 'treasure chest');
export const mazeMilestonePopup = prizeScene('milestone', 'Well done!', 'trophy');

export const mazeUpgradedPrizePopup = messageScene('{ReadySetShowMaze}/MazePopups/upgradedPrize.object', {
  title: 'Prize raised!',
  art: { hero: shining('chart increasing', 120) },
  buttons: { okBtn: goBtn('Go on') },
});
export const mazeOutOfKeysDialog = messageScene('{ReadySetShowMaze}/MazePopups/outOfKeys.object', {
  title: 'Out of keys',
  art: { hero: thing('key', 120) },
  buttons: { leaveBtn: calmBtn('To the reels'), buyBtn: goBtn('Get keys') },
});

export const mazeTutorial = howToPlayScene('{ReadySetShowMaze}/MazePopups/tutorial.object', {
  pages: lessonPages([
    ['slot machine', 'Spin any machine to fill the bar. A full bar gives you keys.'],
    ['door', 'Each key opens a door. Behind it may be coins, or the way on.'],
    ['trophy', 'Rooms 3, 6 and 9 pay the big prizes. Some doors raise them!'],
  ]),
});
