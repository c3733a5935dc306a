import { tooltipBubble } from '#app/ui/tooltips/bubble.scene';
import {
  box,
  button,
  column,
  container,
  holder,
  label,
  picture,
  progress,
  row,
  scene,
  scroll,
  states,
  text,
} from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { shining, thing } from '#engine/scene/pieces';
import { amountTexts, goalPicture } from '../common/quests/Quests.scene';
import { howToPlayScene, lessonPages } from '../common/tutorials/howToPlayScene';

const bare = (width: number, height: number, looks?: Looks) => holder(width, height).with({ look: 'none', ...looks });
const pageSize = [772, 424] as const;

/** A tab in its looks: hidden while its switch is off, and with a golden line below it while its page is open. */
const tabStates = <const Key extends string>(key: Key, words: string, of: string) =>
  states(['Hide', 'Up', 'Open'], {
    [key]: button()
      .with({ size: [166, 46], padding: 0, label: '', tint: 'raised' })
      .containing({
        face: row(
          { size: [160, 40], gap: 6, padding: 0 },
          { picture: thing(of, 30), words: label(words, { size: [106, 28], fontSize: 20 }) },
        ),
      }),
    line: picture('pill', { size: [150, 6], at: [8, 46], tint: 'gold', shownIn: ['Open'] }),
  } as Record<Key, ReturnType<typeof button>>).with({ size: [166, 52] });

export const questCenterMainPopup = scene({
  path: 'QuestCenter/MainPopup/scene.object',
  root: 'popup',
  title: 'Quest Center',
  nodes: {
    page: box(
      { size: [772, 484] },
      {
        logoHolder: bare(52, 52, { at: [36, 0] }),
        tabs: row(
          { at: [100, 0], gap: 8, padding: 0 },
          {
            dailyTabStates: tabStates('dailyTabBtn', 'Daily', 'scroll'),
            bingeTabStates: tabStates('bingeTabBtn', 'Prizes', 'wrapped gift'),
            chaseTabStates: tabStates('chaseTabBtn', 'Special', 'glowing star'),
          },
        ),
        clock: thing('alarm clock', 28, { at: [628, 10] }),
        timeTxt: text('05h 07m', { size: [104, 30], at: [660, 9], fontSize: 22, align: 'left' }),
        pageHolder: bare(...pageSize, { at: [0, 60] }),
      },
    ),
    infoBtn: button().with({ size: [44, 44], label: '?', padding: 0, pin: 'topLeft', at: [12, 10] }),
    closeBtn: button(),
  },
});

export const questCenterDailyPage = scene({
  path: 'QuestCenter/DailyPage/scene.object',
  size: pageSize,
  nodes: {
    miniBingeBarBtn: button()
      .with({ size: [590, 46], at: [0, 0], padding: 0, label: '', look: 'pill' })
      .containing({
        miniBar: row(
          { size: [580, 42], gap: 10, padding: 0 },
          {
            gift: thing('wrapped gift', 34),
            miniProgress: progress({ size: [330, 22], tint: 'gold' }),
            miniPointsTxt: text('20 / 60 points', { size: [170, 26], fontSize: 19 }),
          },
        ),
      }),
    getPrimeBtnHolder: bare(170, 46, { at: [602, 0] }),
    cardsArea: scroll({ size: [772, 370], at: [0, 54], look: 'none' }).containing({
      cardsPlaceholder: bare(772, 370, { at: [0, 0] }),
    }),
    emptyStates: states(['Hide', 'Show'], {
      waiting: column(
        { gap: 10, shownIn: ['Show'] },
        {
          cup: thing('trophy', 130, { motion: 'float' }),
          words: label('All done! New quests come soon', { size: [460, 34], fontSize: 26 }),
        },
      ),
    }).with({ size: [772, 260], at: [0, 90], flow: 'stack' }),
  },
});

const action = (words: string, shownIn: string, tint: Looks['tint']) =>
  button().with({ size: [124, 50], label: words, fontSize: 22, tint, shownIn: [shownIn] });
export const questCenterMissionCard = scene({
  path: 'QuestCenter/DailyPage/missionCard.object',
  max: 10,
  size: [772, 84],
  nodes: {
    card: picture('tile', { size: [772, 84], at: [0, 0], tint: 'raised' }),
    goalIcon: goalPicture(60, { at: [14, 12] }),
    missionTxt: text('Win 5 times in 10 spins', { size: [300, 30], at: [88, 10], fontSize: 22, align: 'left' }),
    bar: box(
      { size: [220, 26], at: [88, 46] },
      { progressbar: progress({ size: [220, 26], pin: 'center', tint: 'go' }), quantityStates: amountTexts(17) },
    ),
    spinsLeftTxt: text('10 spins left', { size: [110, 24], at: [316, 47], fontSize: 16, color: 'gold', align: 'left' }),
    rewardsHolder: bare(140, 68, { at: [430, 8] }),
    moreStates: states(['Hide', 'Show'], {
      moreBtn: button()
        .with({ size: [46, 44], padding: 0, label: '' })
        .containing({ moreTxt: text('+2', { size: [40, 26], fontSize: 18 }) }),
    }).with({ size: [46, 44], at: [576, 20] }),
    cardStates: states(['Locked', 'Active', 'Claim', 'Collected'], {
      shade: picture('tile', {
        size: [772, 84],
        at: [0, 0],
        tint: 'night',
        opacity: 0.45,
        shownIn: ['Locked', 'Collected'],
      }),
      buttons: box(
        { size: [130, 84], at: [634, 0], flow: 'stack' },
        {
          letsGoBtn: action('Go', 'Active', 'accent'),
          collectBtn: action('Collect', 'Claim', 'go').with({ motion: 'pulse' }),
          tick: thing('check mark button', 44, { shownIn: ['Collected'] }),
          lock: thing('locked', 44, { shownIn: ['Locked'] }),
        },
      ),
    }).with({ size: [772, 84], at: [0, 0] }),
    bonusStates: states(['Hide', 'Show'], {
      ribbon: label('BONUS', { look: 'badge', size: [72, 22], fontSize: 14, at: [4, 0], shownIn: ['Show'] }),
    }).with({ size: [80, 24], at: [0, 0] }),
  },
});

export const questCenterBingePage = scene({
  path: 'QuestCenter/BingePage/scene.object',
  size: pageSize,
  nodes: {
    pointsTxt: text('20 / 60 points', { size: [360, 40], at: [16, 4], fontSize: 28, color: 'gold', align: 'left' }),
    paymentButtonHolder: bare(170, 46, { at: [602, 0] }),
    shelf: picture('tile', { size: [772, 152], at: [0, 200], tint: 'raised' }),
    primeHead: row(
      { at: [8, 248], gap: 0, padding: 0, flow: 'column' },
      { crown: thing('crown', 42), words: label('Prime', { size: [60, 24], fontSize: 18, color: 'gold' }) },
    ),
    barHolder: bare(700, 110, { at: [26, 70] }),
    hint: label('Quests bring points. Press a prize to see all of it.', {
      size: [760, 28],
      at: [6, 372],
      fontSize: 19,
    }),
  },
});

/** Below each milestone stands what the Prime Pass adds. */
export const questCenterPrimePrize = scene({
  path: 'QuestCenter/BingePage/milestone.object',
  max: 8,
  size: [112, 132],
  nodes: {
    primeBtn: button()
      .with({ size: [112, 132], at: [0, 0], look: 'none', padding: 0, label: '' })
      .containing({ primeHolder: bare(108, 84) }),
    primeStates: states(['LOCKED', 'UNLOCKED', 'CHECKED'], {
      lock: thing('locked', 32, { shownIn: ['LOCKED'] }),
      open: thing('unlocked', 32, { shownIn: ['UNLOCKED'] }),
      tick: thing('check mark button', 32, { shownIn: ['CHECKED'], motion: 'springIn' }),
    }).with({ size: [34, 34], at: [39, 96], flow: 'stack' }),
  },
});

export const questCenterPrimeButton = scene({
  path: 'QuestCenter/BingePage/paymentButton.object',
  max: 2,
  size: [170, 46],
  nodes: {
    buttonStates: states(['None', 'Regular', 'TimerWeekly'], {
      buyBtn: button()
        .with({ size: [170, 46], tint: 'gold', padding: 0, label: '', shownIn: ['Regular'] })
        .containing({
          offer: row(
            { size: [164, 40], gap: 6, padding: 0 },
            { crown: thing('crown', 28), words: label('Prime Pass', { size: [108, 28], fontSize: 20 }) },
          ),
        }),
      active: row(
        { size: [170, 46], gap: 6, padding: 0, look: 'pill', shownIn: ['TimerWeekly'] },
        { activeCrown: thing('crown', 28), timeTxt: text('6 days', { size: [100, 28], fontSize: 20, color: 'gold' }) },
      ),
    }).with({ size: [170, 46], at: [0, 0], flow: 'stack' }),
  },
});

export const questCenterChasePage = scene({
  path: 'QuestCenter/ChasePage/scene.object',
  size: pageSize,
  nodes: {
    chaseStates: states(['Disabled', 'Quest'], {
      none: column(
        { gap: 12, pin: 'center', shownIn: ['Disabled'] },
        {
          star: thing('glowing star', 120),
          noneWords: label('The next special quest comes soon', { size: [480, 34], fontSize: 26 }),
        },
      ),
      quest: container({
        stage: picture('tile', { size: [330, 400], at: [4, 8], tint: 'accent' }),
        hero: shining('glowing star', 170, { at: [84, 60] }),
        missionIconHolder: bare(110, 110, { at: [114, 250] }),
        ribbonHolder: bare(300, 50, { at: [19, 350] }),
        headTxt: text('Special quest 1 of 3', { size: [410, 30], at: [350, 18], fontSize: 22, color: 'gold' }),
        missionTxt: text('Win 100,000 coins', { size: [410, 44], at: [350, 56], fontSize: 32 }),
        bar: box(
          { size: [380, 34], at: [365, 116] },
          { progressbar: progress({ size: [380, 34], pin: 'center', tint: 'go' }), quantityStates: amountTexts(20) },
        ),
        rewardLineHolder: bare(380, 130, { at: [365, 172] }),
        buttonStates: states(['Active', 'Claim', 'Collected'], {
          playBtn: button().with({ size: [210, 60], label: 'Go', fontSize: 28, tint: 'accent', shownIn: ['Active'] }),
          claimBtn: button().with({
            size: [210, 60],
            label: 'Collect',
            tint: 'go',
            motion: 'pulse',
            shownIn: ['Claim'],
          }),
          tick: thing('check mark button', 56, { shownIn: ['Collected'] }),
        }).with({ size: [210, 64], at: [450, 330], flow: 'stack' }),
        infoStates: states(['Hide', 'Show'], {
          chaseInfoBtn: button().with({ size: [44, 44], label: 'i', padding: 0, at: [0, 0] }),
        }).with({ size: [44, 44], at: [14, 18] }),
      }).with({ size: pageSize, at: [0, 0], shownIn: ['Quest'] }),
    }).with({ size: pageSize, at: [0, 0] }),
  },
});

/** All the prizes of a card or a milestone. */
export const questCenterRewardsTooltip = scene({
  path: 'QuestCenter/Tooltip/rewards.object',
  max: 20,
  size: [300, 84],
  nodes: tooltipBubble([300, 84], [0, 0], { rewardsHolder: bare(284, 72) }),
});

export const questCenterTutorial = howToPlayScene(
  'QuestCenter/Tutorial/page.object',
  {
    pages: lessonPages([
      ['scroll', 'Play any machine to finish your quests. New ones come every day.'],
      ['wrapped gift', 'Quests pay points. They fill the bar and bring more prizes.'],
      ['crown', 'The Prime Pass adds a second row of prizes, also for what you have reached.'],
    ]),
  },
  'Quest Center',
);

export const questCenterMilestonePopup = scene({
  path: 'QuestCenter/Milestone/popup.object',
  root: 'popup',
  title: 'Milestone!',
  nodes: {
    content: column(
      { gap: 12 },
      {
        gift: shining('wrapped gift', 110),
        reachStates: states(['Reached', 'Final'], {
          reached: label('Your quests have brought you here', {
            size: [520, 32],
            fontSize: 24,
            shownIn: ['Reached'],
          }),
          finished: label('The whole bar is full. A new one begins!', {
            size: [520, 32],
            fontSize: 24,
            shownIn: ['Final'],
          }),
        }).with({ size: [520, 34], flow: 'stack' }),
        milestonesContainer: row(
          { gap: 16 },
          {
            basicStates: states(['Show', 'Hide'], {
              basic: box({ look: 'panel', size: [240, 150] }, { basicHolder: bare(224, 120, { at: [8, 15] }) }),
            }).with({ size: [240, 150] }),
            primeRewardStates: states(['Hide', 'Locked', 'Unlocked'], {
              prime: box(
                { look: 'panel', tint: 'gold', size: [240, 150], shownIn: ['Locked', 'Unlocked'] },
                {
                  crown: thing('crown', 34, { at: [6, 4] }),
                  primeHolder: bare(224, 110, { at: [8, 32] }),
                  lock: thing('locked', 44, { at: [188, 4], shownIn: ['Locked'] }),
                },
              ),
            }).with({ size: [240, 150] }),
          },
        ),
        collectBtn: button().with({ size: [220, 56], label: 'Collect', fontSize: 26, tint: 'go' }),
      },
    ),
  },
});
