import {
  box,
  button,
  clipped,
  label,
  picture,
  progress,
  scene,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { gamePanelSize } from '../common/sidePanel/panelLayout';

const rowSize = [112, 106] as const;
const icon = { size: [100, 78], at: [6, 2] } as const;
const bar = { size: [100, 22], at: [6, 80] } as const;
const tooltipSize = [300, 92] as const;

export const ftuePathSidePanel = scene({
  path: 'Ftue/SidePanel/panel.object',
  max: 2,
  size: gamePanelSize,
  nodes: {
    window: picture('window', { size: gamePanelSize, at: [0, 0] }),
    logo: picture({ words: 'My Path' }, { size: [108, 34], at: [6, 5] }),
    noContestStates: timed(
      { Idle: 0, ContestOutro: 400 },
      {
        nodes: {
          missionsWindow: clipped(112, 212)
            .with({ at: [0, 0], shownIn: ['Idle'] })
            .containing({ missionsHolder: bare(112, 212, { at: [0, 0] }) }),
          done: box(
            { size: [112, 212], at: [0, 0], flow: 'column', shownIn: ['ContestOutro'] },
            {
              cup: thing('trophy', 88, { motion: 'springIn' }),
              doneWords: label('All done!', { size: [108, 26], fontSize: 20 }),
            },
          ),
        },
      },
    ).with({ size: [112, 212], at: [4, 42] }),
    ftuePathTooltipHolder: bare(...tooltipSize, { at: [124, 0] }),
  },
});

export const ftuePathMission = scene({
  path: 'Ftue/SidePanel/mission.object',
  root: 'layoutElement',
  max: 10,
  size: rowSize,
  nodes: {
    statusStates: states(['StatusIdle', 'StatusActive'], {
      glow: picture('tile', { size: [108, 104], at: [2, 1], tint: 'raised', shownIn: ['StatusActive'] }),
    }).with({ size: rowSize, at: [0, 0] }),
    iconBtn: button()
      .with({ ...icon, look: 'none', padding: 0 })
      .containing({ iconHolder: bare(...icon.size) }),
    iconStates: states(['IconActive', 'IconLocked', 'IconLast', 'IconAchived'], {
      lock: thing('locked', 28, { at: [76, 0], shownIn: ['IconLocked'] }),
      crown: thing('crown', 28, { at: [76, 0], shownIn: ['IconLast'] }),
      tick: thing('check mark button', 28, { at: [76, 0], shownIn: ['IconAchived'], motion: 'springIn' }),
    }).with(icon),
    iconFxStates: timed(
      { Rest: 0, MilestoneFx: 1200 },
      {
        events: { milestoneFxDone: 'MilestoneFx' },
        nodes: { stars: sparks({ size: icon.size, pin: 'center', shownIn: ['MilestoneFx'] }) },
      },
    ).with({ ...icon, briefly: ['MilestoneFx'] }),
    whispProgress: progress({ ...bar, tint: 'go' }),
    whispStates: states(['OutroWhisp', 'IntroWhisp'], {
      whisp: thing('sparkles', 24, { at: [-6, -4], shownIn: ['IntroWhisp'], motion: 'pulse' }),
    }).with(bar),
    whispFxStates: timed(
      { Rest: 0, AnimWhisp: 1000 },
      { nodes: { glitter: sparks({ size: bar.size, pin: 'center', shownIn: ['AnimWhisp'] }) } },
    ).with({ ...bar, briefly: ['AnimWhisp'] }),
    amountsText: text('0/10', { ...bar, fontSize: 16 }),
    soundStates: states(['Quiet', 'ScrollSound', 'AutoscrollSound'], { scrollSound: sound() }).with({
      size: [1, 1],
      at: [0, 0],
    }),
  },
});

export const ftuePathTooltip = scene({
  path: 'Ftue/SidePanel/tooltip.object',
  max: 10,
  size: tooltipSize,
  nodes: {
    tooltipStates: timed(
      { Outro: 0, Intro: 200 },
      {
        nodes: {
          plate: picture('window', { size: tooltipSize, at: [0, 0] }),
          backgroundHolder: bare(60, 60, { at: [14, 16] }),
          prizeText: text('Win 50,000 coins', { size: [208, 28], at: [80, 12], fontSize: 20, color: 'gold' }),
          missionText: text('Spin 10 times', { size: [208, 40], at: [80, 40], fontSize: 18, lines: 2 }),
        },
      },
    ).with({ size: tooltipSize }),
  },
});

export const ftuePathFallbackPopup = scene({
  path: 'Ftue/Fallback/popup.object',
  root: 'popup',
  title: 'Reward Saved',
  about: 'wrapped gift',
  flow: 'column',
  nodes: {
    words: label('We could not fetch your reward just now.\nIt comes with your next spin.', {
      fontSize: 22,
      size: [480, 60],
      lines: 2,
    }),
    okBtn: button().with({ size: [200, 56] }),
  },
});
