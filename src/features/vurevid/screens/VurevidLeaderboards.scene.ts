import {
  box,
  column,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  series,
  states,
  text,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { leaderboardNodes, placeNodes } from '../../common/leaderboard/leaderboardNodes';
import { leaderboardSize } from './VurevidMainScreen.scene';

const head = { fontSize: 15, color: 'quiet' } as const;
const headHeight = 24;
export const rowHeight = 56;
/** Higher, for the rewards. */
export const raceRowHeight = 72;
const raceWidth = 840;
const raceHeight = 490;

/** A row's ground, which is golden for the player's own. */
const grounds = (width: number, height = rowHeight) =>
  states(['Mate', 'Own'], {
    plain: picture('tile', { size: [width, height - 4], pin: 'center', shownIn: ['Mate'] }),
    golden: picture('tile', { size: [width, height - 4], pin: 'center', tint: 'gold', shownIn: ['Own'] }),
  }).with({ size: [width, height - 4], at: [0, 2] });
const member = (nameWidth: number) => ({
  place: placeNodes,
  avatarHolder: bare(44, 44),
  nameText: text('Ada Moreno', { size: [nameWidth, 28], fontSize: 20, align: 'left' }),
});
const points = row(
  { size: [110, 40], gap: 4, padding: 0 },
  { flag: thing('chequered flag', 28), amountText: text('1,000', { size: [76, 28], fontSize: 20 }) },
);

const headers = <const N extends NodeContracts>(width: number, more: N) =>
  row(
    { size: [width, headHeight], gap: 8, padding: [16, 0], at: [0, 0] },
    {
      placeTextField: text('Place', { ...head, size: [60, 20], align: 'left' }),
      space: picture('none', { size: ['fill', 1] }),
      ...more,
      iconNameTextfield: text('Points', { ...head, size: [120, 20] }),
      end: picture('none', { size: [10, 1] }),
    },
  );

const [width, height] = leaderboardSize;
export const vurevidLeaderboard = scene({
  path: 'Vurevid/Leaderboard/leaderboard.object',
  size: leaderboardSize,
  nodes: {
    card: box({ look: 'panel', size: leaderboardSize, at: [0, 0] }, {}),
    heads: headers(width, { gap: picture('none', { size: [1, 1] }) }),
    boardBox: box(
      { size: [width - 16, height - headHeight - 10], at: [8, headHeight + 2] },
      { board: leaderboardNodes(width - 16, height - headHeight - 10, rowHeight) },
    ),
  },
});
const rowWidth = width - 16 - 14;
export const vurevidLeaderboardUser = scene({
  path: 'Vurevid/Leaderboard/user.object',
  max: 10,
  size: [rowWidth, rowHeight],
  nodes: {
    highlighter: grounds(rowWidth),
    line: row(
      { size: [rowWidth, rowHeight], at: [0, 0], gap: 8, padding: [10, 0] },
      { ...member(250), iconFieldHolder: bare(36, 36), points },
    ),
  },
});

export const vurevid2RaceLeaderboard = scene({
  path: 'Vurevid2/LeaderboardRace/leaderboard.object',
  size: [raceWidth, raceHeight],
  nodes: {
    card: box({ look: 'panel', size: [raceWidth, raceHeight], at: [0, 0] }, {}),
    heads: headers(raceWidth, { finalRewardTextField: text('Reward', { ...head, size: [180, 20] }) }),
    boardBox: box(
      { size: [raceWidth - 16, raceHeight - headHeight - 54], at: [8, headHeight + 2] },
      { board: leaderboardNodes(raceWidth - 16, raceHeight - headHeight - 54, raceRowHeight) },
    ),
    rewardStates: states(['NoReward', 'Reward', 'Equal'], {
      none: label('Reach the first ranks to win a reward!', {
        size: [700, 30],
        fontSize: 19,
        pin: 'center',
        shownIn: ['NoReward'],
      }),
      ranked: label('Climb above the gift to win with your team', {
        size: [700, 30],
        fontSize: 19,
        pin: 'center',
        shownIn: ['Reward'],
      }),
      equal: label('Everybody in the team gets the same', {
        size: [700, 30],
        fontSize: 19,
        pin: 'center',
        shownIn: ['Equal'],
      }),
    }).with({ size: [700, 34], pin: 'bottom', at: [0, 6] }),
  },
});
const raceRowWidth = raceWidth - 16 - 14;
export const vurevid2RaceLeaderboardUser = scene({
  path: 'Vurevid2/LeaderboardRace/user.object',
  max: 10,
  size: [raceRowWidth, raceRowHeight],
  nodes: {
    highlighter: grounds(raceRowWidth, raceRowHeight),
    line: row(
      { size: [raceRowWidth, raceRowHeight], at: [0, 0], gap: 8, padding: [10, 0] },
      {
        ...member(250),
        iconFieldHolder: bare(32, 32),
        backgroundHolder: bare(32, 32),
        rewardsHolder: bare(180, 68),
        points,
      },
    ),
  },
});

export const laneCount = 6;
const laneHeight = 72;
const prizeWidth = 134;
export const laneWidth = 350;
const lane = states(['Rival', 'Own'], {
  water: picture('pill', { size: [812, laneHeight - 10], pin: 'center', opacity: 0.5, shownIn: ['Rival'] }),
  ownWater: picture('pill', {
    size: [812, laneHeight - 10],
    pin: 'center',
    tint: 'gold',
    opacity: 0.8,
    shownIn: ['Own'],
  }),
  line: row(
    { size: [812, laneHeight], pin: 'center', gap: 8, padding: [14, 0], align: 'left' },
    {
      place: placeNodes,
      badgeHolders: bare(50, 50),
      names: column(
        { size: [150, 54], gap: 0, padding: 0 },
        {
          teamNames: text('Sea Wolves', { size: [150, 26], fontSize: 19, align: 'left' }),
          teamScores: text('1,000', { size: [150, 24], fontSize: 18, color: 'gold', align: 'left' }),
        },
      ),
      tracks: bare(laneWidth, 60).containing({
        ships: bare(60, 60, { at: [0, 0] }).containing({ sails: thing('sailboat', 58, { motion: 'float' }) }),
      }),
    },
  ),
}).with({ size: [812, laneHeight] });

/** Every team's ship on its lane, in the order of the ranks. */
export const vurevid2Rivalry = scene({
  path: 'Vurevid2/Rivalry/screen.object',
  size: [raceWidth, raceHeight],
  nodes: {
    card: column(
      { look: 'panel', size: [raceWidth, raceHeight], gap: 2, padding: 8 },
      { lanes: series('lane_{0}', laneCount, lane) },
    ),
    stickyHolder: bare(prizeWidth, laneCount * (laneHeight + 2), {
      at: [raceWidth - prizeWidth - 22, 20],
      overlaps: true,
    }),
  },
});
export const paidRanks = 5;
/** What the first ranks pay, beside their lanes. */
export const vurevid2StickyPositions = scene({
  path: 'Vurevid2/Rivalry/stickyPositions.object',
  size: [prizeWidth, laneCount * (laneHeight + 2)],
  nodes: {
    prizes: column(
      { size: [prizeWidth, paidRanks * (laneHeight + 2) - 2], gap: 2, padding: 0, at: [0, 0] },
      {
        positions: series(
          'position_{0}',
          paidRanks,
          states(['Show'], {
            prize: row(
              { size: [prizeWidth, laneHeight], pin: 'center', gap: 4, padding: 0 },
              { coin: thing('coin', 26), amounts: text('800,000', { size: [100, 26], fontSize: 18, color: 'gold' }) },
            ),
          }).with({ size: [prizeWidth, laneHeight] }),
        ),
      },
    ),
  },
});
