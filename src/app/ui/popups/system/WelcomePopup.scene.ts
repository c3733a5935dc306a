import { button, column, label, scene, states, text } from '#engine/scene/contract';
import { amount, shining } from '#engine/scene/pieces';

export const welcomePopup = scene({
  path: 'Popups/Welcome/scene.object',
  root: 'popup',
  title: 'Welcome!',
  nodes: {
    content: column(
      { gap: 12 },
      {
        chest: shining('treasure chest', 150),
        giftStates: states(['None', 'Coins'], {
          gift: column(
            { gap: 4, shownIn: ['Coins'] },
            {
              about: label('A gift to get you started', { size: [480, 30], fontSize: 22 }),
              coins: amount(
                'coin',
                'coinsText',
                text('1,000,000 coins', { size: [320, 50], fontSize: 38, color: 'gold' }),
              ),
            },
          ),
        }).with({ size: [480, 92] }),
        advice: label('Pick a machine and have fun!', { size: [480, 28], fontSize: 20 }),
        okBtn: button().with({ size: [250, 60], label: "Let's play", fontSize: 28, tint: 'go' }),
      },
    ),
  },
});
