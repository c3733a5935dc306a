import {
  button,
  holder,
  label,
  picture,
  progress,
  row,
  scene,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

export const bingeBarProgress = scene({
  path: 'DailyQuests/BingeBar/{progressBar}.object',
  max: 2,
  size: [700, 110],
  nodes: {
    emblem: thing('scroll', 52, { at: [8, 44] }),
    barStates: timed(
      { Idle: 0, Intro: 300, Completed: 700 },
      {
        nodes: {
          progressBar: progress({ size: [540, 22], pin: 'center', tint: 'gold' }),
          cheer: sparks({ size: [540, 70], pin: 'center', shownIn: ['Completed'] }),
        },
      },
    ).with({ size: [540, 22], at: [72, 64] }),
    flareStates: timed(
      { Idle: 0, FlareIntro: 100, FlareOutro: 100 },
      { nodes: { flare: sparks({ size: [540, 40], shownIn: ['FlareIntro'] }) } },
    ).with({ size: [540, 40], at: [72, 55] }),
    checkPointHolder: holder(540, 110).with({ at: [72, 0] }),
    timerStates: timed(
      { Outro: 200, Days: 0, Hours: 0 },
      {
        nodes: {
          inDays: row(
            { gap: 3, shownIn: ['Days'] },
            {
              daysTxt: text('5', { size: [20, 18], fontSize: 14, align: 'right' }),
              unit: label('days', { size: [36, 18], fontSize: 14, align: 'left' }),
            },
          ),
          inHours: row(
            { gap: 0, shownIn: ['Hours'] },
            {
              hoursTxt: text('48', { size: [20, 18], fontSize: 14 }),
              first: label(':', { size: [5, 18], fontSize: 14 }),
              minutesTxt: text('00', { size: [20, 18], fontSize: 14 }),
              second: label(':', { size: [5, 18], fontSize: 14 }),
              secondsTxt: text('00', { size: [20, 18], fontSize: 14 }),
            },
          ),
        },
      },
    ).with({ size: [72, 18], at: [0, 22], flow: 'stack' }),
    tooltipHolder: bare(250, 56, { at: [400, -34] }),
    badgesHolder: bare(40, 40, { at: [658, 4] }),
    progressResetSound: sound(),
  },
});

export const bingeBarMilestone = scene({
  path: 'DailyQuests/BingeBar/milestone.object',
  max: 16,
  size: [100, 110],
  nodes: {
    visibleStates: timed(
      { Show: 0, Outro: 120 },
      {
        nodes: {
          milestoneBtn: button().with({ size: [100, 84], at: [0, 0], look: 'none', label: '', padding: 0 }),
          iconHolder: holder(100, 62).with({ pin: 'top' }),
          milestoneStates: states(['Open', 'Completed', 'Final'], {
            mark: picture('dot', { size: [26, 26], pin: 'center', tint: 'line', shownIn: ['Open'] }),
            tick: thing('check mark button', 28, { pin: 'center', shownIn: ['Completed'], motion: 'springIn' }),
            goal: thing('trophy', 28, { pin: 'center', shownIn: ['Final'] }),
          }).with({ size: [28, 28], pin: 'top', at: [0, 61] }),
          targetTxt: text('100', { size: [80, 20], pin: 'bottom', fontSize: 16 }),
        },
      },
    ).with({ size: [100, 110], at: [0, 0] }),
  },
});
