import { box, button, label, progress, row, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { amountTexts, goalPicture } from '../../common/quests/Quests.scene';

/** Opens to the left of its indicator, beside the machine's title. */
const toaster = () =>
  timed(
    { Hide: 150, Mission: 150, NewMission: 150, Failed: 150 },
    {
      nodes: {
        bubble: box(
          { look: 'window', size: [290, 64], at: [0, 0] },
          {
            missionTxt: text('Win 5 times in 10 spins', { size: [186, 24], at: [10, 8], fontSize: 17, align: 'left' }),
            noteTxt: text('10 spins left', {
              size: [186, 22],
              at: [10, 34],
              fontSize: 16,
              color: 'gold',
              align: 'left',
              shownIn: ['Mission'],
            }),
            fresh: label('New quest!', {
              size: [186, 22],
              at: [10, 34],
              fontSize: 16,
              color: 'go',
              align: 'left',
              shownIn: ['NewMission'],
            }),
            failed: label('Missed. Try again!', {
              size: [186, 22],
              at: [10, 34],
              fontSize: 16,
              color: 'stop',
              align: 'left',
              shownIn: ['Failed'],
            }),
            questBtn: button().with({ size: [82, 40], at: [198, 12], label: 'Quests', fontSize: 17, tint: 'go' }),
          },
        ),
      },
    },
  ).with({ size: [290, 64], at: [-296, 0] });

const digits = () => text('00', { size: [18, 16], fontSize: 13, color: 'gold' });
const bar = (width: number, x: number, y: number) =>
  box(
    { size: [width, 18], at: [x, y] },
    {
      progressbar: progress({ size: [width, 18], pin: 'center', tint: 'go' }),
      barStates: states(['Bar', 'Timer'], {
        groupAmountStates: amountTexts(12).with({ shownIn: ['Bar'] }),
        timer: row(
          { gap: 0, shownIn: ['Timer'] },
          { minutes: digits(), colon: label(':', { size: [5, 16], fontSize: 13, color: 'gold' }), seconds: digits() },
        ),
      }).with({ size: [width, 18], flow: 'stack', pin: 'center' }),
    },
  );
const claim = (height: number, y: number) =>
  states(['Hide', 'Claim'], {
    claimBtn: button().with({ size: [72, height], fontSize: 16, padding: 0, motion: 'pulse' }),
  }).with({ at: [0, y] });

/** It fits between the top panel and the reels, left of the widgets. */
export const questIndicator = scene({
  path: 'DailyQuests/Indicators/DailyQuest.object',
  max: 3,
  size: [72, 48],
  nodes: {
    indicatorStates: timed(
      { Outro: 150, Intro: 150 },
      {
        nodes: {
          iconBtn: button()
            .with({ size: [72, 48], at: [0, 0], padding: 0, tint: 'raised' })
            .containing({
              goalIcon: goalPicture(26, { at: [23, 0] }),
              iconType: states(['Dq', 'Pass'], { crown: thing('crown', 20, { shownIn: ['Pass'] }) }).with({
                at: [2, 0],
              }),
              bar: bar(64, 4, 25),
            }),
          statesClaim: claim(28, 20),
          toasterStates: toaster(),
        },
      },
    ).with({ size: [72, 48], at: [0, 0] }),
  },
});

export const sideIndicatorHeight = 25;
const sideIndicator = (name: string, of: string) =>
  scene({
    path: `QuestsIndicator/SidePanel/${name}Indicator.object`,
    max: 3,
    size: [72, 24],
    nodes: {
      indicatorStates: timed(
        { Outro: 150, Intro: 150 },
        {
          nodes: {
            iconBtn: button()
              .with({ size: [72, 24], at: [0, 0], padding: 0, look: 'pill' })
              .containing({ kind: thing(of, 20, { at: [1, 2] }), bar: bar(49, 21, 3) }),
            statesClaim: claim(24, 0),
            toasterStates: toaster(),
          },
        },
      ).with({ size: [72, 24], at: [0, 0] }),
    },
  });
export const dailyIndicator = sideIndicator('Daily', 'scroll');
export const bonusIndicator = sideIndicator('Bonus', 'game die');
export const chaseIndicator = sideIndicator('Chase', 'glowing star');

export const expandButton = scene({
  path: 'QuestsIndicator/SidePanel/ExpandButton.object',
  size: [72, 36],
  nodes: {
    expandBtn: button('Hide', 'Up')
      .with({ size: [36, 36], at: [36, 0], padding: 0 })
      .containing({ scroll: thing('scroll', 26) }),
    swipeTooltip: states(['Hide', 'Show'], {
      hint: row(
        { look: 'pill', size: [170, 34], padding: 0, gap: 4 },
        {
          swipeTxt: text('Swipe to hide', { size: [116, 22], fontSize: 16 }),
          hand: thing('backhand index pointing right', 26, { motion: 'pulse' }),
        },
      ),
    }).with({ size: [170, 34], at: [-176, 0] }),
  },
});
