import { button, column, label, row, scene, states } from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';
import { calmBtn, goBtn, messageScene } from '../../common/popups/messageScene';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

const pageSize = [480, 250] as const;

export const dragonRunPreloader = scene({
  path: 'DragonRun/TimePressureGame/preloader.object',
  root: 'popup',
  title: 'Dragon run',
  flow: 'column',
  nodes: {
    hero: thing('dragon face', 120, { motion: 'pulse' }),
    words: label('The dragon is falling asleep', { fontSize: 22, size: [320, 30] }),
  },
});

export const dragonRunTutorial = howToPlayScene('DragonRun/Tutorial/tutorial.object', {
  pageHolder: bare(...pageSize),
  videoBtn: button('Up', 'Dis').with({ label: 'Watch the film', size: [200, 44], fontSize: 20, tint: 'raised' }),
});
export const dragonRunTutorialRewardPage = scene({
  path: 'DragonRun/Tutorial/rewardPage.object',
  size: pageSize,
  nodes: {
    body: column(
      { gap: 10, size: pageSize, at: [0, 0] },
      {
        sack: shining('backpack', 110),
        words: label('Outrun the dragon, and all of this is yours!', { fontSize: 22, size: [470, 30] }),
        rewardHolder: bare(220, 80),
      },
    ),
  },
});
export const dragonRunTutorialPage = scene({
  path: 'DragonRun/Tutorial/page{1}Item.object',
  args: [1, 2, 3, 4],
  max: 6,
  size: pageSize,
  nodes: {
    pages: lessonPages([
      ['ferris wheel', 'Spin any machine to fill the bar. A full bar gives you wheels.'],
      ['person running', 'Each wheel tells how far you run. The tile on which you land pays!'],
      ['dragon face', 'When its time is over, the dragon throws you back. Shields hold it off.'],
      ['trophy', 'The last tile of each board pays a big prize.'],
    ]).with({ at: [0, 0] }),
  },
});

const words = (line: string, state: string) =>
  label(line, { size: [450, 60], fontSize: 22, lines: 2, color: 'gold', pin: 'center', shownIn: [state] });
export const dragonRunWalkthrough = scene({
  path: 'DragonRun/Walkthrough/scene.object',
  root: 'screen',
  look: 'none',
  nodes: {
    bubble: row(
      { look: 'window', size: [640, 88], pin: 'top', at: [0, 4], gap: 12, padding: 10 },
      {
        steps: states(['Tiles', 'Dragon', 'Spin'], {
          tilesWords: words('Run to the last tile! The tiles on which you land pay what lies on them.', 'Tiles'),
          dragonWords: words('The dragon sleeps. Be far when it wakes, or hold it off with shields!', 'Dragon'),
          spinWords: words('Now spin the wheel. It tells how far you run.', 'Spin'),
        }).with({ size: [450, 64], flow: 'stack' }),
        nextBtn: button('Up', 'Dis').with({ size: [130, 54], fontSize: 22, label: 'Next', tint: 'go' }),
      },
    ),
  },
});

export const dragonRunOutOfWheels = messageScene('DragonRun/Wheels/outOfWheels.object', {
  title: 'Out of wheels',
  art: { hero: thing('ferris wheel', 120) },
  buttons: { leaveBtn: calmBtn('To the reels'), buyBtn: goBtn('Get wheels') },
});
