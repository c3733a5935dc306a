import { container, holder, scene, text } from '#engine/scene/contract';
import { bare, shining, thing, turningRays } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene } from '../../common/tutorials/howToPlayScene';

export const welcomePopup = messageScene('XBlast/Popups/welcome.object', {
  title: 'XBlast',
  art: { hero: shining('firecracker', 130) },
  buttons: { okBtn: goBtn('Play') },
});
export const goNextBoardPopup = messageScene('XBlast/Popups/goNextBoard.object', {
  title: 'Board cleared',
  art: { hero: shining('gem stone', 130) },
  buttons: { okBtn: goBtn('Next board') },
});
export const rushGoNextBoardPopup = messageScene('XBlast/Popups/rushGoNextBoard.object', {
  title: 'Board cleared',
  art: { hero: shining('gem stone', 130) },
  buttons: { buyBtn: calmBtn('Get picks'), okBtn: goBtn('Next board') },
});
export const goAgainPopup = messageScene('XBlast/Popups/goAgain.object', {
  title: 'All boards cleared',
  art: { rays: turningRays(280), logoHolder: bare(140, 140) },
  buttons: { okBtn: goBtn('Go again') },
});
export const losePopup = messageScene('XBlast/Popups/lose.object', {
  title: 'Out of picks',
  art: { hero: thing('pick', 130) },
  buttons: { spinBtn: calmBtn('To the reels'), buyBtn: goBtn('Get picks') },
});

export const tutorialScreen = howToPlayScene('XBlast/Tutorial/screen.object', { pageHolder: holder(460, 250) });

export const tutorialPage = scene({
  path: 'XBlast/Tutorial/page.object',
  max: 3,
  size: [460, 250],
  nodes: {
    page: container({
      placeholderPage: bare(160, 160),
      pageText: text('Spin to fill the bar', { fontSize: 24, size: [450, 66], lines: 2 }),
    }).with({ size: [460, 250], flow: 'column', gap: 12 }),
  },
});
