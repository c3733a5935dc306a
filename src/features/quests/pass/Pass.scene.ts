import { tooltipBubble } from '#app/ui/tooltips/bubble.scene';
import { box, button, column, label, row, scene, series, states, text, timed } from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';

const bigButton = (words: string) => button('Up', 'Dis').with({ size: [220, 54], label: words, tint: 'go' });
const caption = (words: string, ...shownIn: string[]) => label(words, { size: [460, 32], fontSize: 24, shownIn });

export const rewardPopup = scene({
  path: 'DailyQuests/DQpopup/scene.object',
  root: 'popup',
  title: 'Quest Complete',
  nodes: {
    content: column(
      { gap: 8 },
      {
        cup: shining('trophy', 110),
        missionText: states(['Default', 'Chase'], {
          daily: caption('Well done! Here is your prize', 'Default'),
          chase: caption('Special quest done!', 'Chase'),
        }).with({ flow: 'stack' }),
        rewardsHolder: bare(420, 112),
        bars: box(
          { size: [700, 110] },
          {
            weeklyContainer: bare(700, 110, { at: [0, 0] }),
            shortWeeklyContainer: bare(670, 110, { at: [15, 0] }),
            coinsAnimationHolder: bare(1, 1, { at: [350, -70] }),
          },
        ),
        collectBtn: bigButton('Collect'),
      },
    ),
  },
});

/** A popup that nobody closes collects by itself. */
const closeTimer = () =>
  timed({ Idle: 0, Run: 30_000 }, { events: { popupTimerEndMilestone: 'Run' } }).with({ size: [1, 1], at: [0, 0] });
const regular = ['SecondSlideRegular', 'SecondSlideRegularAndPrime'] as const;
const weekly = ['SecondSlideWeekly', 'SecondSlideWeeklyPrime', 'SecondSlideWeeklyPrimeAndRegular'] as const;
export const milestonePopup = scene({
  path: 'DailyQuests/DQpopup/scene2.object',
  root: 'popup',
  title: 'Milestone',
  nodes: {
    content: column(
      { gap: 10 },
      {
        gift: shining('wrapped gift', 120),
        popupStatesMilestone: timed(
          {
            Idle: 0,
            FirstSlide: 300,
            SecondSlideRegular: 0,
            SecondSlidePrime: 0,
            SecondSlideRegularAndPrime: 0,
            SecondSlideWeekly: 0,
            SecondSlideWeeklyPrime: 0,
            SecondSlideWeeklyPrimeAndRegular: 0,
            Backwards: 0,
          },
          {
            events: { milestoneRewardSlideTwo: 'FirstSlide' },
            nodes: {
              reached: caption('You reached a milestone!', 'Idle', 'FirstSlide', ...regular, 'SecondSlidePrime'),
              finished: caption('You filled the whole bar!', ...weekly),
              unlocked: caption('Your Prime Pass unlocked this prize', 'Backwards'),
            },
          },
        ).with({ flow: 'stack' }),
        prizes: box(
          { size: [480, 150] },
          {
            regularHolder: bare(220, 112, { at: [130, 32] }),
            prizePrimeStates: states(['Hide', 'Active', 'Inactive'], {
              primeHead: row(
                { gap: 4, pin: 'top' },
                {
                  crown: thing('crown', 28),
                  primeWords: label('Prime', { size: [60, 26], fontSize: 20, color: 'gold' }),
                },
              ),
              primeHolder: bare(220, 112, { at: [0, 32] }),
              lock: thing('locked', 40, { at: [156, 28], shownIn: ['Inactive'] }),
            }).with({ size: [220, 150], at: [130, 0] }),
          },
        ),
        buttons: box(
          { size: [480, 54] },
          {
            takeButtons: states(['Hide', 'Collect', 'KeepMoving'], {
              collectBtn: bigButton('Collect').with({ shownIn: ['Collect'] }),
              keepMovingBtn: bigButton('Keep moving').with({ shownIn: ['KeepMoving'] }),
            }).with({ size: [220, 54], at: [130, 0], flow: 'stack' }),
            regularCloseTimer: closeTimer(),
            primeCloseTimer: closeTimer(),
            upgradeStates: states(['Hide', 'Show'], {
              upgradeBtn: button()
                .with({ size: [220, 54], tint: 'gold' })
                .containing({ upgradeTxt: text('Unlock for $4.99', { size: [200, 30], fontSize: 22 }) }),
            }).with({ size: [220, 54], at: [250, 0] }),
          },
        ),
      },
    ),
  },
});

export const barExpirationPopup = scene({
  path: 'DailyQuests/MainPage/barExpirationPopup.object',
  root: 'popup',
  title: 'New Week',
  about: 'spiral calendar',
  nodes: {
    words: label('The quest bar starts anew, with fresh prizes', { size: [460, 32], fontSize: 22 }),
    okBtn: button(),
  },
});

const perk = (of: string, words: string) =>
  row({ gap: 10 }, { picture: thing(of, 38), words: label(words, { size: [400, 30], fontSize: 21, align: 'left' }) });
export const primePassPage = scene({
  path: 'PrimePass/PaymentPage/scene.object',
  root: 'popup',
  title: 'Prime Pass',
  nodes: {
    content: column(
      { gap: 10 },
      {
        crown: shining('crown', 90),
        more: perk('money bag', 'A prime prize at every milestone'),
        milestonesHolder: bare(470, 112),
        back: perk('unlocked', 'Also for those you have reached'),
        durationTxt: text('Lasts 7 days', { size: [300, 30], fontSize: 24, color: 'gold' }),
        buyBtn: button()
          .with({ size: [220, 54], tint: 'go' })
          .containing({ priceTxt: text('$4.99', { size: [180, 34], fontSize: 28 }) }),
      },
    ),
    closeBtn: button(),
  },
});

const line = { size: [104, 22], fontSize: 17 } as const;
export const primePassButton = scene({
  path: 'PrimePass/PaymentButton/button.object',
  size: [112, 56],
  nodes: {
    buttonStates: states(
      ['None', 'Regular', 'RegularAndSubscribe', 'Timer', 'SubscriptionActivated', 'SubscriptionCanceled'],
      {
        upgradeBtn: button()
          .with({
            size: [112, 56],
            tint: 'gold',
            flow: 'column',
            gap: 0,
            padding: 0,
            shownIn: ['Regular'],
          })
          .containing({ offerWords: label('Prime Pass', line), priceTxt: text('$4.99', line) }),
        buyAndSubscribeBtn: button().with({
          size: [112, 56],
          tint: 'gold',
          padding: 0,
          label: 'Prime Pass',
          fontSize: 17,
          shownIn: ['RegularAndSubscribe'],
        }),
        active: column(
          { gap: 0, shownIn: ['Timer', 'SubscriptionActivated', 'SubscriptionCanceled'] },
          {
            activeBtn: button()
              .with({ size: [112, 56], look: 'none', flow: 'column', gap: 0, padding: 0, label: '' })
              .containing({
                activeWords: label('Prime Pass', { ...line, color: 'gold' }),
                timeTxt: text('6 days', line),
              }),
          },
        ),
      },
    ).with({ size: [112, 56], flow: 'stack' }),
    loadingHolder: bare(56, 56, { at: [28, 0] }),
    tooltipHolder: bare(220, 48, { at: [-108, -54] }),
  },
});

/** Under a milestone: what the pass adds there. A press offers the pass. */
export const primeMilestone = scene({
  path: 'DailyQuests/BingeBar/primeTag.object',
  max: 16,
  size: [72, 20],
  nodes: {
    primeBtn: button()
      .with({ size: [72, 20], at: [0, 0], look: 'pill', padding: 0, label: '' })
      .containing({
        tag: row(
          { size: [72, 20], gap: 2, padding: 0 },
          {
            primeStates: states(['Locked', 'Unlocked'], {
              lock: thing('locked', 16, { shownIn: ['Locked'] }),
              crown: thing('crown', 16, { shownIn: ['Unlocked'] }),
            }).with({ flow: 'stack' }),
            primeTxt: text('+100K', { size: [46, 16], fontSize: 13, color: 'gold' }),
          },
        ),
      }),
  },
});

export const milestoneTooltip = scene({
  path: 'DailyQuests/BingeBar/milestoneTooltip.object',
  size: [190, 74],
  nodes: tooltipBubble([190, 74], [0, 0], { rewardsHolder: bare(176, 62) }),
});

export const passExpirationTooltip = scene({
  path: 'DailyQuests/BingeBar/passExpirationTooltip.object',
  size: [250, 56],
  nodes: tooltipBubble([250, 56], [0, 0], {
    crown: thing('crown', 32),
    words: label('Your Prime Pass has ended', { size: [110, 44], fontSize: 16, lines: 2 }),
    buyBtn: button()
      .with({ size: [80, 36], padding: 0, tint: 'go', label: '' })
      .containing({ priceTxt: text('$4.99', { size: [74, 26], fontSize: 18 }) }),
  }),
});

export const primePassTooltip = scene({
  path: 'PrimePass/Tooltip/tooltip.object',
  size: [220, 48],
  nodes: tooltipBubble([220, 48], [0, 0], {
    words: label('All prime prizes are yours', { size: [206, 30], fontSize: 17 }),
  }),
});

/** One milestone on the page that sells the pass, with the prizes that the pass adds. */
export const battlePassMilestone = scene({
  path: 'DailyQuests/BattlePassPopups/milestone.object',
  max: 8,
  size: [110, 112],
  nodes: {
    milestoneBtn: button()
      .with({ size: [110, 112], at: [0, 0], look: 'tile', tint: 'raised', padding: 0, label: '' })
      .containing({
        primeRewardStates: states(['None', 'One', 'Two', 'Three'], {
          primeIconHolders: series('primeIcon_{0}', 3, bare(36, 68, { at: [0, 0] })),
        }).with({ size: [104, 68], at: [3, 6], overlaps: true }),
        reachStates: states(['Open', 'Reached'], {
          tick: thing('check mark button', 22, { shownIn: ['Reached'] }),
        }).with({ size: [22, 22], at: [84, 84] }),
        pointsTxt: text('100', { size: [76, 22], at: [17, 84], fontSize: 17, color: 'gold' }),
      }),
  },
});
