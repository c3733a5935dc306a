import { button, column, row, scene, sprite, text } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';
import { passTabButtonScene } from '../../common/quests/PassButton.scene';

export const questsTabButton = passTabButtonScene('UserCenterTabButtons/Challenges2/icon.object', 'scroll', 'Quests');

export const questsTutorial = scene({
  path: 'DailyQuests/TutorialPopup/popup.object',
  root: 'popup',
  title: 'How to Play',
  nodes: {
    content: column(
      { gap: 12 },
      {
        pageHolder: bare(480, 270),
        arrows: row({ gap: 20 }, { backBtn: button('Dis', 'Up'), nextBtn: button('Up', 'Dis').with({ tint: 'go' }) }),
      },
    ),
    closeBtn: button(),
  },
});

export const questsTutorialPage = scene({
  path: 'DailyQuests/{Tutorial}/page{1}Item.object',
  args: [2, 3],
  max: 3,
  size: [480, 270],
  nodes: {
    page: column(
      { gap: 14 },
      {
        picture: sprite({ of: ['slot machine', 'wrapped gift', 'crown'] }, { size: [170, 170], motion: 'float' }),
        pageTxt: text('Play any machine to finish your quests', { size: [460, 64], fontSize: 24, lines: 2 }),
      },
    ),
  },
});

export const rewardTooltip = scene({
  path: 'DailyQuests/MainPage/rewardTooltip.object',
  size: [250, 84],
  nodes: {
    bubble: row({ look: 'window', size: [250, 84], padding: 0 }, { rewardsHolder: bare(234, 70) }),
  },
});
