import { box, button, column, label, row, scene, states, text } from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';

const card = () => bare(380, 100);
const bar = () => bare(670, 110);
const words = (line: string) => label(line, { size: [600, 66], fontSize: 24, lines: 2 });
const page = (state: string) => ({ gap: 16, shownIn: [state] });
const nextButton = () => button('Up', 'Hide').with({ size: [220, 54], tint: 'go' });

export const mainPages = ['Page1', 'Page2', 'Page3', 'Page4', 'Page5', 'Page6', 'Page7', 'Page8', 'Page9'] as const;

export const walkthroughMainPage = scene({
  path: 'DailyQuests/WalkThrough/walkthroughMainPage.object',
  root: 'popup',
  title: 'Daily Quests',
  nodes: {
    content: column(
      { gap: 10 },
      {
        pageStates: states([...mainPages], {
          page1: column(page('Page1'), {
            scroll: shining('scroll', 150),
            words1: words('Welcome to Daily Quests! Your spins now win extra prizes.'),
          }),
          page2: column(page('Page2'), {
            calendar: shining('spiral calendar', 150),
            words2: words('Every day brings new quests. Finish them in time!'),
          }),
          page3: column(page('Page3'), {
            dq1Holder: card(),
            words3: words('This is your quest. Its bar shows how far you have come.'),
          }),
          page4: column(page('Page4'), {
            dqLockedHolder: card(),
            words4: words('The next quest unlocks when you claim the one before it.'),
          }),
          page5: column(page('Page5'), {
            prizes: row(
              { gap: 30 },
              {
                coins: thing('money bag', 100),
                gift: shining('wrapped gift', 150),
                points: thing('glowing star', 100),
              },
            ),
            words5: words('Each quest pays a prize, and points for the weekly bar.'),
          }),
          page6: column(page('Page6'), {
            dqBingeBar1Holder: bar(),
            words6: words('Every milestone that your points reach pays again.'),
          }),
          page7: column(page('Page7'), {
            dqBingeBar2Holder: bar(),
            words7: words('Fill the bar before the week ends to win the grand prize.'),
          }),
          page8: column(page('Page8'), {
            dQgoHolder: card(),
            words8: words('Press Play when you are ready to begin.'),
          }),
          page9: column(page('Page9'), {
            amazingContentStates: states(['Hide', 'IntroPop'], {
              clock: thing('alarm clock', 34, { motion: 'springIn' }),
              timerTxt: text('05h 07m', { size: [120, 34], fontSize: 26, color: 'gold' }),
            }).with({ flow: 'row', gap: 6 }),
            vipQuestHolder: card(),
            words9: words('Finish the bonus quest before its spins run out.'),
          }),
        }).with({ size: [680, 250], flow: 'stack' }),
        nextBtn: nextButton(),
      },
    ),
    closeBtn: button(),
  },
});

/** The indicator stands at the right end, since its toaster opens to the left. */
const indicatorPlace = () => bare(72, 48, { at: [444, 22] });

export const walkthroughMachine = scene({
  path: 'DailyQuests/WalkThrough/walkthroughMachine.object',
  root: 'popup',
  title: 'Daily Quests',
  nodes: {
    content: column(
      { gap: 10 },
      {
        pageStates: states(['Init', 'Page10', 'Page11', 'Page12'], {
          cup: shining('trophy', 150).with({ shownIn: ['Init'] }),
          dailyPages: box(
            { size: [600, 220], shownIn: ['Page10', 'Page11'] },
            {
              indicator3Holder: indicatorPlace(),
              words10: words('Quest done! This indicator shows your progress.').with({
                pin: 'bottom',
                shownIn: ['Page10'],
              }),
              words11: words('Press Claim to take your prize.').with({ pin: 'bottom', shownIn: ['Page11'] }),
              hand: thing('backhand index pointing left', 46, { at: [552, 16], motion: 'float', shownIn: ['Page11'] }),
            },
          ),
          page12: box(
            { size: [600, 220], shownIn: ['Page12'] },
            {
              indicator4Holder: indicatorPlace(),
              words12: words('When its spins run out, the bonus quest starts again.').with({
                pin: 'bottom',
              }),
            },
          ),
        }).with({ size: [600, 220], flow: 'stack' }),
        nextBtn: nextButton(),
      },
    ),
    closeBtn: button(),
  },
});
