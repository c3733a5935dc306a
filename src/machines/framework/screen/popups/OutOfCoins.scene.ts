import { button, label, scene } from '#engine/scene/contract';

export const outOfCoinsPopup = scene({
  path: 'Slots/OutOfCoins/scene.object',
  root: 'popup',
  title: 'Out of coins',
  about: 'purse',
  flow: 'column',
  nodes: {
    words: label('Get more coins to keep on spinning!', { fontSize: 24, size: [420, 36] }),
    buyCoinsBtn: button().with({ size: [240, 60], fontSize: 28, tint: 'go' }),
    closeBtn: button(),
  },
});
