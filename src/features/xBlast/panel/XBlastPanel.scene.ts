import {
  button,
  holder,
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
import { thing } from '#engine/scene/pieces';
import { gamePanelSize } from '../../common/sidePanel/panelLayout';

const top = (y: number) => ({ pin: 'top', at: [0, y] }) as const;
const hint = (state: string) => ({ fontSize: 16, size: [112, 40], lines: 2, shownIn: [state] }) as const;
const play = { size: [108, 46], tint: 'go', fontSize: 24, padding: 0, pin: 'bottom', at: [0, 7] } as const;

export const xBlastProgressionPanel = scene({
  path: 'XBlast/XBlastProgressionPanel2/progressionPanel.object',
  max: 2,
  size: gamePanelSize,
  nodes: {
    window: picture('window', { size: gamePanelSize, at: [0, 0] }),
    logo: picture({ words: 'XBlast' }, { size: [108, 36], ...top(4) }),
    gameProgress: states(['Active', 'LowBet', 'FullBar'], {
      rays: picture('rays', { size: [112, 112], motion: 'turn', shownIn: ['FullBar'], ...top(12) }),
      goPlayBtn: button().with({ ...play, label: 'Play', shownIn: ['Active', 'LowBet'] }),
      tapToPlayBtn: button().with({ ...play, label: 'Play!', shownIn: ['FullBar'] }),
      lock: thing('locked', 28, { at: [6, 68], shownIn: ['LowBet'] }),
    }).with({ size: gamePanelSize, at: [0, 0] }),
    itemProgression: timed(
      { Rest: 0, Anim: 400 },
      {
        nodes: {
          goToBoardBtn: button()
            .with({ look: 'none', size: [60, 60], padding: 0 })
            .containing({ hero: thing('firecracker', 58) }),
          lightning: thing('high voltage', 40, { pin: 'center', shownIn: ['Anim'], motion: 'blink' }),
          shimmer: sparks({ size: [100, 70], pin: 'center', shownIn: ['Anim'] }),
        },
      },
    ).with({ size: [60, 60], briefly: ['Anim'], ...top(38) }),
    itemCollect: timed(
      { Rest: 0, Collect: 300 },
      {
        events: { lightningReady: 'Collect' },
        nodes: { spark: thing('collision', 44, { shownIn: ['Collect'], motion: 'springIn' }) },
      },
    ).with({ size: [44, 44], briefly: ['Collect'], ...top(46) }),
    itemAppearHolder: holder(104, 18).with(top(101)),
    infoBtn: button().with({ label: 'i', look: 'circle', size: [28, 28], fontSize: 16, padding: 0, at: [87, 40] }),
    progressBar: progress({ size: [104, 18], tint: 'gold', ...top(101) }),
    tapHint: states(['Hide', 'Show'], { finger: thing('backhand index pointing up', 34, { motion: 'float' }) }).with({
      size: [34, 34],
      at: [84, 226],
    }),
    tooltips: states(['Progress', 'Continue', 'Bet', 'Info'], {
      progressText: text('{0}% to\nmore picks', hint('Progress')),
      continueWords: label('The bar is full.\nUse a pick!', hint('Continue')),
      betText: text('Bet {0} or\nmore to fill', { ...hint('Bet'), color: 'gold' }),
      infoWords: label('Spins fill the\nbar for picks', hint('Info')),
    }).with({ size: [112, 40], flow: 'stack', ...top(121) }),
    extraPickBtn: button()
      .with({ size: [108, 40], tint: 'raised', padding: 0, flow: 'row', gap: 2, ...top(163) })
      .containing({
        pick: thing('pick', 28),
        picksText: text('10', { fontSize: 22, color: 'gold', size: [42, 28] }),
        plus: label('+', { fontSize: 26, size: [20, 30] }),
      }),
    progressSound: sound(),
  },
});

export const xBlastItemAppear = scene({
  path: 'XBlast/XBlastProgressionPanel2/itemAppear.object',
  max: 2,
  size: [104, 18],
  nodes: {
    appearance: timed(
      { Rest: 0, ProgressUpdated: 900 },
      { nodes: { glitter: sparks({ size: [104, 30], pin: 'center', shownIn: ['ProgressUpdated'] }) } },
    ).with({ size: [104, 18], briefly: ['ProgressUpdated'] }),
  },
});
