import { button, column, label, row, scene, states, text } from '#engine/scene/contract';
import { amount, bare, celebration, shining, thing } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';

/** The player can cook a dish, and is not in the kitchen. */
export const craftReadyPopup = scene({
  path: 'Crafting/Popups/craftReady.object',
  root: 'popup',
  title: 'Ready to cook!',
  nodes: {
    body: column(
      { gap: 10 },
      {
        dishHolder: bare(170, 150, { motion: 'float' }),
        nameText: text('Hamburger', { fontSize: 32, size: [440, 42], color: 'gold' }),
        orderStates: states(['Plain', 'Ordered'], {
          plain: label('You have all that it needs.', { fontSize: 22, size: [440, 30], shownIn: ['Plain'] }),
          ordered: label('A customer is waiting for it!', { fontSize: 22, size: [440, 30], shownIn: ['Ordered'] }),
        }).with({ size: [440, 30], flow: 'stack' }),
        choices: row({ gap: 12 }, { laterBtn: calmBtn('Later'), cookBtn: goBtn('To the kitchen') }),
      },
    ),
    closeBtn: button(),
  },
});

export const tipJarEndPopup = messageScene('Crafting/TipJarPopup/rewardTipJarPopup.object', {
  title: 'The jar is full!',
  art: {
    jar: shining('jar', 130),
    prize: amount('coin', 'coinsText', text('500,000', { fontSize: 40, size: [176, 52], color: 'gold' })),
  },
  buttons: { collectBtn: goBtn('Collect') },
});

export const foodFrenzyProgress = scene({
  path: 'Crafting/FoodFrenzy/progress.object',
  root: 'screen',
  nodes: {
    card: row(
      { look: 'plate', size: [480, 96], pin: 'top', at: [0, 62], gap: 10, padding: [14, 8], overlaps: true },
      {
        fire: thing('fire', 66, { motion: 'pulse' }),
        words: column(
          { gap: 2 },
          {
            name: label('Food Frenzy', { fontSize: 24, color: 'gold', size: [200, 30] }),
            progressText: text('{0} of {1} dishes', { fontSize: 18, size: [200, 24] }),
            timeText: text('29:59', { fontSize: 16, size: [200, 20] }),
          },
        ),
        prize: amount('coin', 'coinsText', text('300,000', { fontSize: 22, size: [96, 30], color: 'gold' })),
      },
    ),
  },
});

export const foodFrenzyComplete = messageScene('Crafting/FoodFrenzy/complete.object', {
  title: 'Food Frenzy!',
  art: {
    party: celebration('DONE', { size: [400, 110] }),
    prize: amount('coin', 'coinsText', text('300,000', { fontSize: 40, size: [176, 52], color: 'gold' })),
  },
  buttons: { collectBtn: goBtn('Collect') },
});
