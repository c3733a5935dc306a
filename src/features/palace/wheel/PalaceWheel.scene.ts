import { button, column, label, row, scene, sparks, text, timed } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { prizeWheelNodes } from '../../common/progress/wheel/PrizeWheel.scene';

/** The prize of a full bar of leaves. */
export const palaceWheel = scene({
  path: 'Palace/Wheel/scene.object',
  root: 'popup',
  title: 'Palace Wheel',
  nodes: {
    ...prizeWheelNodes,
    winStates: timed(
      { Idle: 0, Sector: 700, Win: 1100 },
      {
        nodes: {
          flash: turningRays(420, { shownIn: ['Sector', 'Win'], opacity: 0.5 }),
          shower: sparks({ size: [460, 420], pin: 'center', shownIn: ['Win'] }),
        },
      },
    ).with({ size: [444, 444], pin: 'left', at: [24, 0], look: 'none', overlaps: true }),
    infoStates: timed(
      { Show: 0, Hide: 0 },
      { nodes: { infoBtn: button('Up', 'Dis').with({ size: [44, 44], label: 'i', padding: 0 }) } },
    ).with({ size: [44, 44], pin: 'topLeft', at: [14, 14], look: 'none' }),
    closeBtn: button('Up', 'Dis'),
  },
});

export const palaceWheelJackpotRewardIcon = scene({
  path: 'Palace/Wheel/jackpotRewardIcon.object',
  max: 4,
  root: 'layoutElement',
  size: [100, 90],
  nodes: {
    face: column(
      { gap: 0 },
      {
        chest: thing('gem stone', 54, { motion: 'pulse' }),
        value: text('1M', { size: [96, 30], fontSize: 26, color: 'gold' }),
      },
    ),
  },
});

const line = (of: string, words: string) =>
  row({ gap: 12 }, { sign: thing(of, 40), words: label(words, { size: [330, 28], fontSize: 19, align: 'left' }) });
export const palaceWheelRewardsInfo = scene({
  path: 'Palace/Wheel/rewardsInfoPopup.object',
  root: 'popup',
  title: 'Every wedge wins',
  nodes: {
    lines: column(
      { gap: 10 },
      {
        jackpot: line('gem stone', 'The gem is the jackpot.'),
        stars: line('glowing star', 'Stars build your rooms.'),
        boosters: line('glowing star: x2', 'A boost doubles them for a while.'),
        leaves: line('herb', 'A full bar of leaves opens the wheel.'),
      },
    ),
    closeBtn: button(),
  },
});
