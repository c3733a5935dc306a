import { thing } from '#engine/scene/pieces';
import { goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

export const craftingTutorial = howToPlayScene('Crafting/Tutorial/popup.object', {
  pages: lessonPages([
    ['takeout box', 'Spin any machine to win boxes of ingredients.'],
    ['hamburger', 'Cook dishes with them. Each one pays coins and cooking points!'],
    ['jar', 'Serve the customers beside the truck: their tips fill the jar.'],
    ['minibus', 'All dishes of a stage pay its prize and bring new trucks.'],
  ]),
});

/** Where ingredients come from, while none are for sale. */
export const craftingBoxHint = messageScene('Crafting/BoxPaymentPage/hint.object', {
  title: 'Get Ingredients',
  art: { box: thing('takeout box', 130, { motion: 'float' }) },
  buttons: { okBtn: goBtn('Got it') },
});
