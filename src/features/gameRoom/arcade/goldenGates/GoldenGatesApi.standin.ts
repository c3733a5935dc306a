import { coins, grantUnit } from '#framework/api/rewards/BundlesApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { answers } from '#standin/answers';
import { playable } from '#standin/features';
import { playerState } from '#standin/Player';
import { addTokens, arcadeGame, spendTokens, tokenBets } from '../../gameRoom.standin';
import { ArcadeGameIds } from '../arcadeServices';
import { GoldenGatesApi, GoldenGatesTile } from './GoldenGatesApi';

const rolls = 3;
const goldenRollChance = 0.15;
const { GATE } = GoldenGatesTile;

/** What the places of each board pay for a token, from its start on. */
const boards: Readonly<Record<number, readonly (number | typeof GATE)[]>> = {
  1: [500, 1000, 750, 2000, GATE, 1000, 3000, 500, GATE, 1500, 750, 2500],
  2: [2000, 3000, 5000, 2500, 8000, 3000, GATE, 4000, 2500, 6000, GATE, 3500],
  3: [8000, 12_000, 10_000, 20_000, 9000, 15_000, 30_000, 10_000, 12_000, 25_000, 9000, 18_000],
};
const start = () => ({
  isOn: false,
  bet: 0,
  rollCount: 0,
  win: 0,
  last: 1,
  hasGoldenRoll: false,
  at: { boardId: 1, position: 0 },
  visited: [] as { boardId: number; position: number }[],
});
export const goldenGatesState = playerState('goldenGates', start);

const tilesOf = (boardId: number) =>
  boards[boardId]!.map((value, position) =>
    value === GATE ? { type: GATE, position } : { type: 'PRIZE', position, value },
  );

export default [
  answers(GoldenGatesApi, {
    previewAsync: (_fields, player) => {
      const { isOn, bet, rollCount, win, last, at, visited } = player.state(goldenGatesState);
      return {
        board: {
          boardId: at.boardId,
          tiles: new Map(Object.keys(boards).map((id) => [Number(id), tilesOf(Number(id))])),
        },
        lastDiceValue: last,
        playerPosition: at,
        bets: tokenBets,
        gameInProgress: isOn,
        currentBet: bet,
        rollCount,
        currentWinAmount: win,
        visited,
      };
    },
    playGameAsync: ({ bet }, player) => {
      const game = player.state(goldenGatesState);
      if (!game.isOn) {
        spendTokens(player, Number(bet));
        Object.assign(game, start(), { isOn: true, bet: Number(bet) });
      }
      const diceValue = player.takeNextOutcome<number>('GoldenGates') ?? 1 + player.random.next(6);
      const { boardId } = game.at;
      const landedOn = { boardId, position: (game.at.position + diceValue) % boards[boardId]!.length };
      const tile = boards[boardId]![landedOn.position]!;
      const prize = tile === GATE ? 0 : tile * game.bet;
      game.rollCount++;
      game.last = diceValue;
      game.win += prize;
      game.visited.push(landedOn);
      game.at = tile === GATE ? { boardId: boardId + 1, position: 0 } : landedOn;
      const isGoldenRollWon = game.rollCount === rolls && player.random.nextDouble() < goldenRollChance;
      game.isOn = game.rollCount < rolls || isGoldenRollWon;
      if (!game.isOn) grantUnit(player, coins(game.win));
      const { rollCount, win, at, isOn } = game;
      if (!isOn) Object.assign(game, start(), { last: diceValue });
      return {
        diceValue,
        landedOn,
        playerPosition: at,
        prize,
        rollCount,
        currentWinAmount: win,
        isGoldenRollWon,
        isFinished: !isOn,
      };
    },
  }),
  arcadeGame(ArcadeGameIds.GOLDEN_GATES),
  playable({
    name: 'Golden Gates',
    level: 12,
    where: 'The castle in the game room, which opens from the foot of the lobby',
    way: [
      'GameRoomButton.roomBtn',
      'GameRoomFtue.closeButton',
      { press: 'GameRoomCarouselIcon.gameBtn', withText: 'Golden Gates' },
      'ArcadeWelcomePopup.nextBtn',
      'ArcadeWelcomePopup.startBtn',
      'GoldenGatesBottomPanel.spinButton',
      { see: 'GoldenGatesFinalWinPopup' },
      'GoldenGatesFinalWinPopup.againBtn',
      'GoldenGatesBottomPanel.increaseBetButton',
      'GoldenGatesBottomPanel.spinButton',
      'GameRoomTopPanel.closeBtn',
    ],
    switches: [FeatureType.GameRoom, FeatureType.GoldenGatesFeature],
    show: (player) => {
      addTokens(player, 100);
      // The last roll of a game that has passed a gate.
      Object.assign(player.state(goldenGatesState), start(), {
        isOn: true,
        bet: 10,
        rollCount: 2,
        win: 20_000,
        last: 4,
        at: { boardId: 2, position: 1 },
        visited: [
          { boardId: 1, position: 4 },
          { boardId: 2, position: 1 },
        ],
      });
      player.setNextOutcome('GoldenGates', 3);
    },
  }),
];
