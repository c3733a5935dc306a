import {
  box,
  button,
  column,
  label,
  picture,
  progress,
  row,
  scene,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { toasterSize, widgetScene } from '../../common/sidebar/widgetScene';

const face = [80, 78] as const;

export const palaceWidget = widgetScene('WidgetSidebar/Widgets/palace.object', {
  holder: bare(...face, { pin: 'center' }),
});

/** The stars that spins earn in the open machine. */
export const palaceSidePanel = scene({
  path: 'WidgetSidebar/ProgressBars/palaceWidget.object',
  size: face,
  nodes: {
    appearStates: timed(
      { Idle: 0, Appear: 400 },
      {
        nodes: {
          castle: thing('castle', 42, { pin: 'top', at: [0, 3], motion: 'springIn', movesIn: ['Appear'] }),
        },
      },
    ).with({ size: face, at: [0, 0], look: 'none' }),
    modeStates: states(['Enabled', 'Disabled'], {
      balance: row(
        { gap: 2, size: [74, 24], padding: 0, pin: 'bottom', at: [0, 6], shownIn: ['Enabled'] },
        {
          goldy: sprite({ of: 'glowing star' }, { size: [24, 24] }),
          goldiesText: text('50', { size: [34, 22], fontSize: 18 }),
        },
      ),
      shade: picture('tile', { size: face, at: [0, 0], tint: 'black', opacity: 0.36, shownIn: ['Disabled'] }),
      meter: column(
        { gap: 0, size: [76, 34], padding: 0, pin: 'bottom', at: [0, 2], shownIn: ['Disabled'] },
        {
          word: label('Bet from', { size: [74, 14], fontSize: 12 }),
          goldiesMeterText: text('1,000', { size: [74, 18], fontSize: 16, color: 'gold' }),
        },
      ),
    }).with({ size: face, at: [0, 0], look: 'none' }),
    multiplierStates: states(['Hide', 'Show'], {
      double: box({ look: 'badge', size: [28, 20] }, { multiplierText: text('x2', { size: [26, 16], fontSize: 13 }) }),
    }).with({ size: [28, 20], at: [2, 2], look: 'none' }),
    gainStates: timed(
      { Idle: 0, Gain: 1100 },
      {
        nodes: {
          gain: row(
            { look: 'pill', size: [70, 28], gap: 2, padding: 0, shownIn: ['Gain'], motion: 'springIn' },
            { star: thing('glowing star', 22), gainText: text('+1', { size: [34, 22], fontSize: 18, color: 'gold' }) },
          ),
        },
      },
    ).with({ size: [70, 28], at: [5, 22], look: 'none', briefly: ['Gain'], overlaps: true }),
  },
});

/** What opens beside the widget. */
export const palaceToaster = scene({
  path: 'WidgetSidebar/Toasters/palace.object',
  size: [toasterSize.width, 172],
  nodes: {
    card: column(
      { look: 'window', size: [toasterSize.width, 172], gap: 4, padding: 8 },
      {
        head: row(
          { gap: 8, size: [236, 48], padding: 0 },
          {
            logoStates: states(['Logo', 'Item'], {
              logoHolder: bare(52, 48, { pin: 'center', shownIn: ['Logo'] }),
              itemHolder: bare(52, 48, { pin: 'center', shownIn: ['Item'], motion: 'pulse' }),
            }).with({ size: [52, 48], look: 'none' }),
            purpose: label('Spins bring stars. Build your palace with them!', {
              size: [172, 44],
              fontSize: 17,
              lines: 2,
            }),
          },
        ),
        textStates: states(['MainText', 'Wheel', 'RaiseYourBet'], {
          mainTextHolder: bare(236, 52, { at: [0, 0], shownIn: ['MainText'] }),
          wheelHolder: bare(236, 52, { at: [0, 0], shownIn: ['Wheel'] }),
          raiseYourBetHolder: bare(236, 52, { at: [0, 0], shownIn: ['RaiseYourBet'] }),
        }).with({ size: [236, 52], look: 'none' }),
        buttonsHolder: bare(236, 48),
      },
    ),
  },
});

export const palaceToasterMainText = scene({
  path: 'WidgetSidebar/Widgets/palaceToasterMainText.object',
  root: 'layoutElement',
  size: [236, 52],
  nodes: {
    line: row(
      { gap: 8, size: [236, 52], padding: 0 },
      {
        palaceToasterMainTextHolder: bare(44, 44),
        mainTxt: text('Spin to earn stars', { size: [180, 46], fontSize: 18, lines: 2 }),
      },
    ),
  },
});

export const palaceToasterRaiseYourBet = scene({
  path: 'WidgetSidebar/Widgets/palaceToasterRaiseYourBet.object',
  root: 'layoutElement',
  size: [236, 52],
  nodes: { raiseYourBetTxt: text('Raise your bet', { size: [230, 50], fontSize: 18, lines: 2, pin: 'center' }) },
});

/** How near the wheel of the leaves is. */
export const palaceToasterWheel = scene({
  path: 'WidgetSidebar/Widgets/palaceToasterWheel.object',
  size: [236, 52],
  nodes: {
    line: row(
      { gap: 8, size: [236, 52], padding: 0 },
      {
        leaf: thing('herb', 30),
        bar: box(
          { size: [126, 30], flow: 'stack' },
          {
            leavesBar: progress({ size: [126, 22], tint: 'go', pin: 'center' }),
            leavesText: text('{0}/{1}', { size: [120, 20], fontSize: 15, pin: 'center' }),
          },
        ),
        wheel: thing('ferris wheel', 44),
      },
    ),
  },
});

export const palaceToasterEnterButton = scene({
  path: 'WidgetSidebar/Widgets/palaceToasterEnterButton.object',
  size: [112, 48],
  nodes: { enterBtn: button().with({ size: [112, 48], tint: 'go', label: 'Palace', fontSize: 20, padding: 0 }) },
});
export const palaceToasterBuyOption = scene({
  path: 'WidgetSidebar/Widgets/palaceToasterBuyOption.object',
  size: [112, 48],
  nodes: {
    buyBtn: button()
      .with({ size: [112, 48], tint: 'raised', label: '', padding: 0 })
      .containing({
        face: row(
          { gap: 4 },
          {
            buyImageHolder: bare(32, 32),
            word: label('Get', { size: [50, 26], fontSize: 18 }),
          },
        ),
      }),
  },
});
