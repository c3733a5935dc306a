import { box, button, column, label, picture, row, scene, states, text } from '#engine/scene/contract';
import { amount, bare, shining, space } from '#engine/scene/pieces';
import { pageButton, tab } from '../Profile.scene';

export const showroomLayout = { width: 720, setHeight: 164, setsOnPage: 2, badgesInSet: 5, badgeWidth: 140 } as const;
const { width, setHeight, setsOnPage, badgeWidth } = showroomLayout;
const pageSize = [width, setsOnPage * setHeight] as const;
const place = (size: readonly [number, number]) => bare(...size, { at: [0, 0] });

export const showroomPopup = scene({
  path: 'ChallengeShowroom/ShowroomPopup/sceneShowroom.object',
  root: 'popup',
  title: 'Showroom',
  nodes: {
    body: states(['Badges', 'Rewards'], {
      tabs: row(
        { size: [width, 46], at: [0, 0], gap: 8 },
        {
          badgesTabBtn: tab('shield', 'Badges'),
          rewardsTabBtn: tab('money bag', 'Rewards'),
          gap: space,
          infinityTabBtn: tab('rocket', 'Infinity', 150),
          specialTabBtn: tab('crown', 'Special', 150),
        },
      ),
      challengeContainer: states(['Hide', 'Show'], { challengeHolder: place(pageSize) }).with({
        size: pageSize,
        at: [0, 56],
        shownIn: ['Badges'],
      }),
      navigation: row(
        { size: [width, 44], at: [0, 392], gap: 8, shownIn: ['Badges'] },
        {
          firstBtn: pageButton('arrowLeft', true),
          previousBtn: pageButton('arrowLeft'),
          itemsNumberHolder: bare(130, 40).containing({
            itemsNumberText: text('{0} / {1}', { size: [130, 40], fontSize: 22 }),
          }),
          nextBtn: pageButton('arrowRight'),
          lastBtn: pageButton('arrowRight', true),
        },
      ),
      rewards: column(
        { size: [width, 370], at: [0, 60], gap: 16, shownIn: ['Rewards'] },
        {
          sign: shining('money bag', 170),
          countText: text('Won with {0} badges', { size: [500, 34], fontSize: 24 }),
          total: amount('coin', 'totalText', text('0', { size: [230, 50], fontSize: 38, color: 'gold' })),
        },
      ),
    }).with({ size: [width, 436] }),
    closeBtn: button(),
  },
});

export const showroomChallenge = scene({
  path: 'ChallengeShowroom/ShowroomPopup/challenge.object',
  max: 2,
  size: pageSize,
  nodes: {
    kind: states(['Badges', 'Information', 'Error'], {
      back: picture('field', { size: pageSize, at: [0, 0] }),
      information: shining('shield', 130, { at: [295, 50], shownIn: ['Information'] }),
      error: shining('warning', 130, { at: [295, 50], shownIn: ['Error'] }),
      content: place(pageSize),
    }).with({ size: pageSize, at: [0, 0] }),
  },
});

const message = (state: string, words: string) =>
  label(words, { size: [600, 64], at: [60, 220], fontSize: 23, lines: 2, shownIn: [state] });

export const showroomMessage = scene({
  path: 'ChallengeShowroom/ShowroomPopup/message.object',
  max: 2,
  size: pageSize,
  nodes: {
    message: states(['NoBadges', 'NoSpecialBadges', 'LoadingError'], {
      noBadges: message(
        'NoBadges',
        'No badges yet. Look out for the Infinity dice beside the reels: each finished board earns one!',
      ),
      noSpecialBadges: message('NoSpecialBadges', 'No special badges yet. Look out for special challenges!'),
      loadingError: message('LoadingError', 'The badges could not be loaded. Please try again later.'),
    }).with({ size: pageSize, at: [0, 0] }),
  },
});

export const badgeGroupContainer = scene({
  path: 'ChallengeShowroom/ShowroomPopup/group.object',
  max: 2 * setsOnPage,
  size: [width, setHeight],
  nodes: {
    shelf: picture('tile', { tint: 'gold', size: [width - 24, 12], at: [12, 108] }),
    setHolder: place([width, setHeight]),
  },
});

export const badgeSet = scene({
  path: 'ChallengeShowroom/ShowroomPopup/set.object',
  max: 2 * setsOnPage,
  size: [width, setHeight],
  nodes: { badgesHolder: place([width, setHeight]) },
});

export const showroomBadge = scene({
  path: 'ChallengeShowroom/ShowroomPopup/badge.object',
  max: 20,
  size: [badgeWidth, setHeight],
  nodes: {
    medal: box(
      { size: [98, 98], at: [21, 10] },
      {
        kind: states(['Regular', 'Special'], {
          rays: picture('rays', { size: [150, 150], pin: 'center', motion: 'turn', shownIn: ['Special'] }),
        }).with({ size: [98, 98], at: [0, 0] }),
        ring: picture('dot', { tint: 'gold', size: [98, 98], pin: 'center' }),
        ground: picture('dot', { tint: 'raised', size: [88, 88], pin: 'center' }),
        imageHolder: bare(68, 68, { pin: 'center' }),
      },
    ),
    rewardText: text('25K', { size: [130, 22], at: [5, 121], fontSize: 18, color: 'gold' }),
    dateText: text('', { size: [130, 18], at: [5, 142], fontSize: 14, color: 'quiet' }),
  },
});
