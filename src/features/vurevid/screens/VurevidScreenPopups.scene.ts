import { button, column, label, row, scene, series, states, text, timed, touchArea } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { placeNodes } from '../../common/leaderboard/leaderboardNodes';
import { howToPlayScene, lessonPages } from '../../common/tutorials/howToPlayScene';

const arrow = (label: string) => button('Up', 'Dis').with({ size: [150, 52], label, fontSize: 22, tint: 'raised' });
const words = (line: string, state: string) =>
  label(line, { size: [470, 60], fontSize: 21, lines: 2, pin: 'center', shownIn: [state] });

export const vurevidTutorialPopup = scene({
  path: 'Vurevid/Tutorial/popup.object',
  root: 'popup',
  title: 'Team Race',
  nodes: {
    swipeArea: touchArea(480, 250).with({ look: 'none', pin: 'top', at: [0, 50], overlaps: true }),
    body: column(
      { gap: 12 },
      {
        backgroundHolder: bare(170, 170, { motion: 'float' }),
        pageStates: states(['Page1', 'Page2'], {
          page1: words('Every spin on any machine carries the ship of your team from island to island.', 'Page1'),
          page2: words('Score enough yourself, and you get a share of each treasure that your team reaches!', 'Page2'),
        }).with({ size: [480, 64] }),
        arrows: row({ gap: 12 }, { leftBtn: arrow('Back'), rightBtn: arrow('Next') }),
      },
    ),
    closeBtn: button(),
  },
});
export const vurevid2RaceTutorial = howToPlayScene(
  'Vurevid2/Tutorial/race.object',
  {
    pages: lessonPages([
      ['sailboat', 'Six teams race for a day. Every spin makes your ship faster.'],
      ['trophy', 'The better the rank of your team, the better the chest.'],
      ['1st place medal', 'The best three of your team get twice as much.'],
    ]),
  },
  'The Race',
);

export const chestRanks = 5;
/** The chest of each rank. */
export const vurevid2ChestsRankPopup = scene({
  path: 'Vurevid2/ChestsRank/popup.object',
  root: 'popup',
  title: 'Chests',
  nodes: {
    body: column(
      { gap: 6 },
      {
        ranks: series(
          'rank_{0}',
          chestRanks,
          states(['Hide', 'Show'], {
            line: row(
              { look: 'tile', size: [460, 76], gap: 16, padding: [16, 2], shownIn: ['Show'] },
              { place: placeNodes, chest: thing('treasure chest', 50), rewardHolders: bare(250, 72) },
            ),
          }).with({ size: [460, 76] }),
        ),
        footerTxt: states(['ShowTxt', 'HideTxt'], {
          footer: label('For the best three of your team', {
            size: [440, 28],
            fontSize: 18,
            pin: 'center',
            shownIn: ['ShowTxt'],
          }),
        }).with({ size: [440, 30] }),
      },
    ),
    closeBtn: button(),
  },
});

/** A parrot tells about the race, over its screens. */
export const vurevid2Walkthrough = scene({
  path: 'Vurevid2/Walkthrough/scene.object',
  root: 'screen',
  nodes: {
    stepsStates: timed(
      { Hide: 0, PageIntro: 350, Page6Intro: 350 },
      {
        nodes: {
          bubble: row(
            {
              look: 'window',
              size: [700, 220],
              gap: 18,
              padding: 18,
              pin: 'center',
              shownIn: ['PageIntro', 'Page6Intro'],
            },
            {
              guide: thing('parrot', 130, { motion: 'hop' }),
              speech: column(
                { size: [500, 180], gap: 10, padding: 0 },
                {
                  page6: row(
                    { size: [490, 54], gap: 10, padding: 0, shownIn: ['Page6Intro'] },
                    {
                      holderBadgeStates: states(['ShowBadge', 'ShowDefault'], {
                        page6LogoBtnHolder: bare(50, 50, { pin: 'center', shownIn: ['ShowBadge'] }),
                        defaultLogo: thing('sailboat', 50, { pin: 'center', shownIn: ['ShowDefault'] }),
                      }).with({ size: [52, 52] }),
                      page6VurevidName: text('Sea Wolves', { size: [230, 34], fontSize: 25 }),
                      page6TextRankOfLegion: text('2nd', { size: [90, 40], fontSize: 30, color: 'gold' }),
                    },
                  ),
                  pageText: text('Welcome to the race of teams! Sail faster than the others.', {
                    size: [490, 62],
                    fontSize: 22,
                    lines: 2,
                  }),
                  nextBtn: button('Up', 'Dis')
                    .with({ size: [200, 52], tint: 'go', padding: 0 })
                    .containing({ nextText: text('Next', { size: [190, 34], fontSize: 23 }) }),
                },
              ),
            },
          ),
        },
      },
    ).with({ size: [700, 240], pin: 'center' }),
  },
});
