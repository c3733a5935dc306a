import { button, label, scene, text } from '#engine/scene/contract';
import { amount } from '#engine/scene/pieces';

export const minBetPopup = scene({
  path: 'Slots/MinBet/scene.object',
  root: 'popup',
  title: 'Minimum bet',
  about: 'coin',
  flow: 'column',
  nodes: {
    words: label('You play for one coin a line until you have', { fontSize: 22, size: [460, 32] }),
    goal: amount('coin', 'personalMinimum', text('1,000', { fontSize: 36, color: 'gold', size: [130, 46] })),
    okBtn: button().with({ size: [220, 58], fontSize: 26, tint: 'go' }),
  },
});
