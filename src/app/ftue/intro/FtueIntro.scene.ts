import { box, button, column, label, scene, states, text } from '#engine/scene/contract';
import { amount, bare, shining, turningRays } from '#engine/scene/pieces';

const background = box(
  { size: [180, 180] },
  { rays: turningRays(320), backgroundHolder: bare(180, 180, { at: [0, 0] }) },
);
const action = { size: [240, 58], fontSize: 28, tint: 'go' } as const;

export const ftueIntroFirstPopup = scene({
  path: 'Ftue/Intro/firstPopup.object',
  root: 'popup',
  title: 'Spin and Win',
  flow: 'column',
  nodes: {
    pictureStates: states(['Dynamic', 'Plain'], {
      offer: column(
        { gap: 10, shownIn: ['Dynamic'] },
        {
          background,
          prize: amount('coin', 'winningAmount', text('1M', { size: [110, 52], fontSize: 44, color: 'gold' })),
          perDayText: text('Win up to {0} in {1} days: {2} a day!', { size: [480, 32], fontSize: 22 }),
        },
      ),
      plain: column(
        { gap: 24, shownIn: ['Plain'] },
        {
          machine: shining('slot machine', 180),
          words: label('Press Spin, and line up the symbols!', { size: [480, 32], fontSize: 22 }),
        },
      ),
    }).with({ size: [480, 296], flow: 'stack' }),
    spinBtn: button().with(action),
    closeBtn: button(),
  },
});

export const ftueIntroSecondPopup = scene({
  path: 'Ftue/Intro/secondPopup.object',
  root: 'popup',
  title: 'Great Start',
  flow: 'column',
  nodes: {
    background,
    words: label('Every spin moves you along the path at the left.\nReach its milestones for free coins!', {
      size: [540, 76],
      fontSize: 22,
      lines: 2,
    }),
    continueBtn: button().with(action),
  },
});
