import { shining, thing } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

export const treasureHuntIntroduction = messageScene('TreasureHunt/IntroductionPopup/scene.object', {
  title: 'Treasure Hunt',
  art: { hero: shining('treasure chest', 120) },
  buttons: { okBtn: goBtn('Play') },
});
export const guardianDefeated = messageScene('TreasureHunt/MiniGame/completePopup.object', {
  title: 'Guardian defeated!',
  art: { hero: shining('trophy', 120) },
  buttons: { okBtn: goBtn('OK') },
});
export const treasureHuntOutOfWheels = messageScene('TreasureHunt/Popups/outOfWheels.object', {
  title: 'Out of wheels',
  art: { hero: thing('ferris wheel', 120) },
  buttons: { noBtn: calmBtn('To the reels'), yesBtn: goBtn('Get wheels') },
});

export const treasureHuntTutorial = howToPlayScene('TreasureHunt/Tutorial/scene.object', {
  pages: lessonPages([
    ['ferris wheel', 'Each wheel tells how many spots you jump. Some of them pay!'],
    ['shield', 'Some spots raise the prize that the guardian keeps.'],
    ['ogre', 'At the end of the board, your wheels fire at the guardian. Defeat him for the big prize!'],
  ]),
});
export const guardianTutorial = howToPlayScene('TreasureHunt/Tutorial/guardian.object', {
  pages: lessonPages([
    ['fire', 'Stop the wheel when you like. Its number is your shots, and a coin below it is yours too.'],
    ['treasure chest', 'Each shot fills the bar of the guardian. When it is full, the treasure is yours!'],
  ]),
});
