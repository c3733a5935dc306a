import { button, column, flyingCoins, box, scene, text } from '#engine/scene/contract';
import { amount, thing, turningRays } from '#engine/scene/pieces';

export const levelUpPopup = scene({
  path: 'Popups/LevelUp/scene.object',
  root: 'popup',
  title: 'Level up!',
  gap: 12,
  flow: 'column',
  nodes: {
    badge: box(
      { size: [360, 190] },
      {
        rays: turningRays(400),
        coins: flyingCoins({ size: [360, 190], pin: 'center' }),
        star: box(
          { size: [190, 190], pin: 'center', motion: 'springIn' },
          {
            picture: thing('star', 190, { pin: 'center' }),
            level: text('2', { fontSize: 54, color: 'night', size: [90, 64], pin: 'center', at: [0, 8] }),
          },
        ),
      },
    ),
    prize: column(
      {},
      { coins: amount('coin', 'reward', text('25,000', { fontSize: 42, color: 'gold', size: [190, 54] })) },
    ),
    continueBtn: button().with({ size: [240, 60], fontSize: 28, tint: 'go' }),
  },
});
