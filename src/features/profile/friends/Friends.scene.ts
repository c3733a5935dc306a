import { box, button, column, label, picture, row, scene, series, states, text } from '#engine/scene/contract';
import { bare, shining, thing, turningRays } from '#engine/scene/pieces';
import { pageButton, pictureButton, tab } from '../Profile.scene';

export const friendsLayout = { columns: 4, pageSize: 8, stepX: 180, stepY: 164 } as const;
/** The codes of ISO 3166, of which each country has a flag. */
export const countryCodes = [
  'AD AE AF AG AI AL AM AO AQ AR AS AT AU AW AX AZ BA BB BD BE BF BG BH BI BJ BL BM BN BO BQ BR BS BT BV BW BY BZ',
  'CA CC CD CF CG CH CI CK CL CM CN CO CR CU CV CW CX CY CZ DE DJ DK DM DO DZ EC EE EG EH ER ES ET FI FJ FK FM FO',
  'FR GA GB GD GE GF GG GH GI GL GM GN GP GQ GR GS GT GU GW GY HK HM HN HR HT HU ID IE IL IM IN IO IQ IR IS IT JE',
  'JM JO JP KE KG KH KI KM KN KP KR KW KY KZ LA LB LC LI LK LR LS LT LU LV LY MA MC MD ME MF MG MH MK ML MM MN MO',
  'MP MQ MR MS MT MU MV MW MX MY MZ NA NC NE NF NG NI NL NO NP NR NU NZ OM PA PE PF PG PH PK PL PM PN PR PS PT PW',
  'PY QA RE RO RS RU RW SA SB SC SD SE SG SH SI SJ SK SL SM SN SO SR SS ST SV SX SY SZ TC TD TF TG TH TJ TK TL TM',
  'TN TO TR TT TV TW TZ UA UG UM US UY UZ VA VC VE VG VI VN VU WF WS YE YT ZA ZM ZW',
].flatMap((line) => line.split(' '));

export const friendsPopup = scene({
  path: 'UserProfile/FriendsPopup/popup.object',
  root: 'popup',
  title: 'Friends',
  nodes: {
    body: states(['List', 'Nobody'], {
      tabs: row(
        { size: [720, 46], at: [0, 0], gap: 10 },
        {
          friendsTabBtn: tab('people hugging', 'My friends', 190),
          recommendedTabBtn: tab('handshake', 'Find friends', 190),
          giftsBtn: pictureButton('wrapped gift', 'Send gifts', 190).with({ size: [190, 46] }),
        },
      ),
      cardsHolder: bare(720, 328, { at: [0, 58] }),
      nobody: column(
        { size: [720, 328], at: [0, 58], gap: 14, shownIn: ['Nobody'] },
        { sign: shining('handshake', 140), words: label('Nobody is here yet.', { size: [600, 40], fontSize: 24 }) },
      ),
      navigation: row(
        { size: [720, 44], at: [0, 392], gap: 8, shownIn: ['List'] },
        {
          previousBtn: pageButton('arrowLeft'),
          pageText: text('{0} / {1}', { size: [130, 40], fontSize: 22 }),
          nextBtn: pageButton('arrowRight'),
        },
      ),
    }).with({ size: [720, 436] }),
    closeBtn: button(),
  },
});

export const friendCard = scene({
  path: 'UserProfile/FriendsPopup/card.object',
  max: friendsLayout.pageSize,
  size: [180, 164],
  nodes: {
    cardBtn: button()
      .with({ look: 'field', size: [170, 156], at: [5, 0] })
      .containing({
        avatarHolder: bare(90, 90, { at: [40, 10], overlaps: true }),
        nameText: text('Ada Moreno', { size: [158, 26], at: [6, 102], fontSize: 19 }),
        levelText: text('Level {0}', { size: [158, 20], at: [6, 128], fontSize: 15, color: 'gold' }),
      }),
  },
});

const look = (of: string, words: string, tint: 'go' | 'raised', ...shownIn: string[]) =>
  row(
    { look: 'tile', tint, size: [220, 52], at: [0, 0], gap: 6, shownIn },
    { sign: thing(of, 30), words: label(words, { size: [150, 28], fontSize: 20, color: 'text' }) },
  );

export const friendProfilePopup = scene({
  path: 'UserProfile/FriendProfilePopup/popup.object',
  root: 'popup',
  title: 'Profile',
  nodes: {
    body: box(
      { size: [690, 330] },
      {
        portrait: box(
          { size: [170, 170], at: [25, 16] },
          { rays: turningRays(270), avatarHolder: bare(170, 170, { at: [0, 0] }) },
        ),
        levelText: text('Level {0}', { look: 'pill', size: [150, 36], at: [35, 204], fontSize: 22, color: 'gold' }),
        nameText: text('Ada Moreno', { size: [360, 48], at: [235, 10], fontSize: 32, color: 'gold', align: 'left' }),
        flagHolder: bare(86, 36, { at: [604, 16] }),
        badgesHolder: bare(455, 180, { at: [235, 72] }),
        relation: states(
          ['Empty', 'Friends', 'Unfriend', 'UnfriendDisabled', 'Pending', 'AddMe', 'AddMeDisabled', 'Limited'],
          {
            unFriendBtn: button().with({
              label: 'Unfriend',
              tint: 'stop',
              size: [220, 52],
              at: [0, 0],
              shownIn: ['Unfriend'],
            }),
            relationBtn: button()
              .with({ look: 'none', size: [220, 52], at: [235, 0] })
              .containing({
                friends: look('people hugging', 'Friends', 'raised', 'Friends', 'Unfriend'),
                removed: look('broken heart', 'Unfriended', 'raised', 'UnfriendDisabled'),
                pending: look('hourglass not done', 'Request sent', 'raised', 'Pending'),
                addMe: look('handshake', 'Add me', 'go', 'AddMe'),
                addMeDisabled: look('handshake', 'Add me', 'raised', 'AddMeDisabled'),
                limited: look('locked', 'List is full', 'raised', 'Limited'),
              }),
          },
        ).with({ size: [455, 52], at: [0, 274] }),
        showroomBtn: button('Locked', 'Enabled')
          .with({ look: 'none', size: [220, 52], at: [470, 274] })
          .containing({
            locked: look('locked', 'Showroom', 'raised', 'Locked'),
            enabled: look('trophy', 'Showroom', 'go', 'Enabled'),
          }),
      },
    ),
    closeBtn: button(),
  },
});

export const badgesSummaryPage = scene({
  path: 'UserProfile/FriendProfilePopup/badges.object',
  size: [455, 180],
  nodes: {
    back: picture('field', { size: [455, 180], at: [0, 0] }),
    badgeView: states(['NoBadges', 'Badges'], {
      none: column(
        { size: [455, 180], at: [0, 0], gap: 8, shownIn: ['NoBadges'] },
        {
          sign: thing('shield', 90, { opacity: 0.5 }),
          words: label('No badges to show', { size: [300, 28], fontSize: 20 }),
        },
      ),
      some: row(
        { size: [455, 180], at: [0, 0], shownIn: ['Badges'] },
        {
          groups: series(
            'group_{0}',
            2,
            states(['Hide', 'Show'], {
              imageHolder: bare(100, 100, { at: [55, 6] }),
              groupText: text('{0} badges: {1}', { size: [210, 28], at: [0, 116], fontSize: 19 }),
            }).with({ size: [210, 150] }),
          ),
        },
      ),
    }).with({ size: [455, 180], at: [0, 0] }),
  },
});

export const countryFlag = scene({
  path: 'UserProfile/CountryFlags/{UA}.object',
  args: countryCodes,
  size: [86, 36],
  nodes: {
    plate: row(
      { look: 'pill', size: [86, 36], gap: 4 },
      { sign: thing('globe showing europe africa', 26), codeText: text('UA', { size: [36, 26], fontSize: 18 }) },
    ),
  },
});
