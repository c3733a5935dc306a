import {
  box,
  button,
  container,
  label,
  progress,
  renderStates,
  row,
  scene,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { bare, thing } from '#engine/scene/pieces';
import { amountTexts, goalPicture } from '../../common/quests/Quests.scene';

const noteLooks = { size: [180, 18], at: [10, 25], fontSize: 14, align: 'left' } as const;
const note = (words: string, color: Looks['color'], shownIn: string) =>
  label(words, { ...noteLooks, color, shownIn: [shownIn] });
const missionText = () =>
  text('Win 5 times in 10 spins', { size: [166, 22], at: [10, 4], fontSize: 16, align: 'left' });
const toasterButton = (words: string, shownIn: string) =>
  button().with({ size: [82, 36], label: words, fontSize: 17, tint: 'go', shownIn: [shownIn] });
const over = (width: number, height: number) => ({ size: [width, height], at: [0, 0] }) as const;
/** A toaster opens to the left of its indicator, over the machine's title but above its reels. */
const toasterSize = [290, 48] as const;
const toasterPlace = { size: toasterSize, at: [-296, 0] } as const;
const bubble = { look: 'panel', ...over(...toasterSize) } as const;
/** News has no button, so that it leaves the title in sight. */
export const shortToasterWidth = 186;
const shortBubble = { look: 'panel', ...over(shortToasterWidth, toasterSize[1]), shownIn: ['Short'] } as const;

const digits = (x: number) => text('', { size: [18, 16], at: [x, 0], fontSize: 13, color: 'gold' });
/** The hours stand outside the bar, and are seen only when there are any. */
const timer = () =>
  container({
    minutes: digits(0),
    colon: label(':', { size: [5, 16], at: [18, 0], fontSize: 13, color: 'gold' }),
    seconds: digits(23),
    hours: digits(-22),
  }).with({ size: [41, 16], pin: 'center', shownIn: ['Timer'] });
/** It stays clear of the widgets also when it grows. */
const claimButton = (height: number) =>
  button().with({ size: [66, height], fontSize: 16, padding: 0, pin: 'center', motion: 'pulse' });

const claimWords = (words: string, state: string) =>
  box(
    { ...over(72, 24), look: 'pill', padding: 0, shownIn: [state] },
    { words: label(words, { size: [64, 18], pin: 'center', fontSize: 14, color: 'gold' }) },
  );

export const sideIndicatorHeight = 25;
const sideIndicator = (path: string, of: string) =>
  scene({
    path,
    max: 3,
    root: 'layoutElement',
    size: [72, 24],
    nodes: {
      stateMoveIndicators: timed(
        { Outro: 150, Intro: 150, IntroToLeft: 150 },
        {
          nodes: {
            questIconStates: timed(
              { Static: 0, Done: 700 },
              {
                nodes: {
                  iconBtnStates: states(['On', 'Off'], {
                    iconBtn: button().with({ ...over(72, 24), label: '', padding: 0, look: 'pill' }),
                  }).with(over(72, 24)),
                  defaultHolderIcon: states(['Show', 'Hide'], { kind: thing(of, 20) }).with({
                    size: [20, 20],
                    at: [1, 2],
                  }),
                  holderIcon: bare(20, 20, { at: [1, 2] }),
                  barStates: states(['Bar', 'Timer'], {
                    progressbar: progress({ size: [49, 18], at: [0, 0], tint: 'go' }),
                    groupAmountStates: amountTexts(14).with({ shownIn: ['Bar'] }),
                    timer: timer(),
                  }).with({ size: [49, 18], at: [21, 3] }),
                  tag: renderStates({ size: [1, 1], at: [0, 0] }),
                  statesClaim: states(['Hide', 'Claim', 'Coming', 'Paid'], {
                    claimBtn: claimButton(22).with({ shownIn: ['Claim'] }),
                    coming: claimWords('Coming!', 'Coming'),
                    paid: claimWords('Done!', 'Paid'),
                  }).with({
                    ...over(72, 24),
                    flow: 'stack',
                  }),
                  done: thing('check mark button', 24, { at: [24, 0], shownIn: ['Done'], motion: 'springIn' }),
                  toasterStates: timed(
                    { Hide: 150, Show: 150 },
                    {
                      nodes: {
                        toasterBack: states(['Full', 'Short'], {
                          fullBack: box({ ...bubble, shownIn: ['Full'] }, {}),
                          shortBack: box(shortBubble, {}),
                        }).with(over(...toasterSize)),
                        textAnimStates: states(['Idle'], {
                          stateTextToaster: states(['Mission', 'NewMission', 'Failed'], {
                            missionTxt: missionText(),
                            fresh: note('New quest!', 'go', 'NewMission'),
                            failed: note('Missed. Try again!', 'stop', 'Failed'),
                          }).with(over(190, toasterSize[1])),
                        }).with(over(190, toasterSize[1])),
                        spinsLeft: states(['Show', 'Hide'], {
                          textSpinsLeft: text('10 spins left', { ...noteLooks, color: 'gold', at: [0, 0] }),
                        }).with({ size: [180, 18], at: [10, 25] }),
                        btnAnimStates: states(['Idle', 'Hide'], {
                          statesBtnToaster: states(['Quest', 'Claim'], {
                            questBtn: toasterButton('Quests', 'Quest'),
                            claimBtnToaster: toasterButton('Claim', 'Claim'),
                          }).with({ size: [82, 36], at: [0, 0], flow: 'stack', shownIn: ['Idle'] }),
                        }).with({ size: [82, 36], at: [198, 6] }),
                      },
                    },
                  ).with(toasterPlace),
                },
              },
            ).with(over(72, 24)),
            soundMove: states(['Idle', 'Play']).with({ size: [1, 1], at: [0, 0] }),
          },
        },
      ).with(over(72, 24)),
      soundsAll: states(['Idle']).with({ size: [1, 1], at: [0, 0] }),
    },
  });
export const dailyIndicator = sideIndicator('QuestsIndicator/SidePanel/DailyIndicator.object', 'scroll');
export const bonusIndicator = sideIndicator('QuestsIndicator/SidePanel/BonusIndicator.object', 'game die');
export const chaseIndicator = sideIndicator('QuestsIndicator/SidePanel/ChaseIndicator.object', 'glowing star');

/** Brings back what was swiped away. */
const pullButton = () =>
  button()
    .with({ size: [36, 36], padding: 0, label: '' })
    .containing({ scroll: thing('scroll', 26) });
const pullPlace = { size: [36, 36], at: [36, 0] } as const;
/** Like a toaster, it stands left of the displays, over the machine's title but above its reels. */
const hintPlace = { size: [250, 26], at: [-256, 0] } as const;
const swipeHint = () =>
  row(
    { look: 'field', size: hintPlace.size, padding: 0, gap: 4 },
    {
      swipeTxt: text('Quests in the way? Swipe!', { size: [206, 22], fontSize: 16 }),
      hand: thing('backhand index pointing right', 22, { motion: 'pulse' }),
    },
  );

export const expandButton = scene({
  path: 'QuestsIndicator/SidePanel/ExpandButton.object',
  size: [72, 36],
  nodes: {
    expandStates: states(['Hide', 'Show'], { expandBtn: pullButton() }).with(pullPlace),
    swipeTooltip: states(['Hide', 'Show'], { hint: swipeHint() }).with(hintPlace),
  },
});

/** It fits between the top panel and the reels, left of the widgets. Below it stand the displays of the two lanes. */
export const questIndicator = scene({
  path: 'DailyQuests/Indicators/DailyQuest.object',
  max: 3,
  root: 'layoutElement',
  size: [72, 74],
  nodes: {
    indicatorStates: timed(
      { Outro: 150, Intro: 150 },
      {
        nodes: {
          fxWalkthroughStates: states(['Hide', 'ShowFx'], {
            shine: box({ look: 'glow', size: [110, 60], motion: 'blink' }, {}),
          }).with({ size: [110, 60], at: [-19, -17] }),
          iconBtn: button('Dis', 'Up').with({ ...over(72, 26), label: '', padding: 0, tint: 'raised' }),
          questIconStates: states(['ShowIcon', 'Hide'], { goalIcon: goalPicture(24, { at: [4, 0] }) }).with({
            size: [28, 24],
            at: [0, 1],
          }),
          timerStates: states(['Default', 'Timer'], {
            dqIconStates: states(['IconStatic'], {
              iconType: states(['Dq', 'Pass'], {
                tickets: thing('admission tickets', 22, { shownIn: ['Dq'] }),
                crown: thing('crown', 22, { shownIn: ['Pass'] }),
              }).with({ size: [22, 22], at: [0, 0], flow: 'stack' }),
            }).with({ size: [22, 22], at: [10, 2], shownIn: ['Default'] }),
            timer: timer(),
          }).with({ size: [42, 24], at: [28, 1] }),
          statesClaim: states(['Hide', 'Claim'], { claimBtn: claimButton(26) }).with(over(72, 26)),
          dailyProgressHolder: bare(72, 24, { at: [0, 26] }),
          specialProgressHolder: bare(72, 24, { at: [0, 50] }),
          toasterStates: timed(
            { Hide: 150, ToasterIntro: 150, ToasterIntroProb: 150, IntroAuto: 150 },
            {
              nodes: {
                toasterBgAnimStates: states(['Idle', 'BgIntro'], { toasterBack: box(bubble, {}) }).with(
                  over(...toasterSize),
                ),
                questTypeAnimStates: states(['Idle', 'QuestTypeIntro'], {
                  noteTxt: text('10 spins left', { ...noteLooks, color: 'gold', at: [0, 0] }),
                }).with({ size: [180, 18], at: [10, 25] }),
                textAnimStates: states(['Idle', 'TextIntro'], {
                  textStates: states(['MissionText', 'NewMission', 'MISSION_EXPIRE', 'Failed'], {
                    missionTxt: missionText(),
                    fresh: note('New quest!', 'go', 'NewMission'),
                    late: note('Hurry up!', 'stop', 'MISSION_EXPIRE'),
                    failed: note('Missed. Try again!', 'stop', 'Failed'),
                  }).with(over(190, toasterSize[1])),
                }).with(over(190, toasterSize[1])),
                questBtnStates: states(['Show', 'Hide'], {
                  questBtn: button().with({ size: [82, 36], label: 'Quests', fontSize: 17, tint: 'go' }),
                }).with({ size: [82, 36], at: [198, 6] }),
              },
            },
          ).with({ ...toasterPlace, on: { Hide: 'TOASTER_OUTRO', IntroAuto: 'TOASTER_INTRO_AUTO' } }),
        },
      },
    ).with({ ...over(72, 74), on: { Outro: 'OUTRO', Intro: 'INTRO' } }),
    pullStates: states(['Hide', 'Show'], { pullBtn: pullButton() }).with(pullPlace),
    swipeToolTip: states(['Outro', 'Intro'], { hint: swipeHint() }).with(hintPlace),
  },
});

/** One of the two rows below the indicator. */
export const questProgress = scene({
  path: 'DailyQuests/Indicators/Progress.object',
  max: 4,
  size: [72, 24],
  nodes: {
    visibleStates: states(['Hide', 'Show'], {
      progressBtn: button().with({ ...over(72, 24), label: '', padding: 0, look: 'pill' }),
      typeIcon: sprite({ of: ['scroll', 'scroll', 'glowing star', 'game die'] }, { size: [20, 20], at: [1, 2] }),
      bar: box(
        { size: [49, 18], at: [21, 3] },
        {
          progressbar: progress({ size: [49, 18], pin: 'center', tint: 'go' }),
          groupAmountStates: amountTexts(14),
        },
      ),
      doneStates: states(['Hide', 'Done'], {
        tick: thing('check mark button', 22, { motion: 'springIn' }),
      }).with({ size: [22, 22], at: [35, 1] }),
    }).with(over(72, 24)),
  },
});
