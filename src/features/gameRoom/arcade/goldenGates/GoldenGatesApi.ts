import { int, list, map, record } from '#core/records/fields';
import { post, restApi } from '#framework/api/pipeline/restApi';

export class GoldenGatesTile {
  static readonly GATE = 'GATE';

  type = '';
  position = int();
  /** The coins that it pays for each token of the bet. */
  value = 0;
}
export class GoldenGatesBoard {
  boardId = int(1);
  tiles = map(Number, list.of(GoldenGatesTile));
}
export class GoldenGatesPosition {
  boardId = int(1);
  /** Counts from 0, the start of the board. */
  position = int();
}

/** The boards, and the game that the player has left in the middle, if there is one. */
export class GoldenGatesPreview {
  board = record(GoldenGatesBoard, new GoldenGatesBoard());
  lastDiceValue = int(1);
  playerPosition = record(GoldenGatesPosition, new GoldenGatesPosition());
  bets = list(Number, []);
  gameInProgress = false;
  currentBet = 0;
  rollCount = int();
  currentWinAmount = 0;
  /** The places on which the figure has stopped, in their order. */
  visited = list(GoldenGatesPosition, []);
}

export class GoldenGatesRoll {
  diceValue = int(1);
  /** Where the figure stops. A gate there leads on to `playerPosition`. */
  landedOn = record(GoldenGatesPosition, new GoldenGatesPosition());
  playerPosition = record(GoldenGatesPosition, new GoldenGatesPosition());
  prize = 0;
  rollCount = int();
  currentWinAmount = 0;
  /** A fourth roll follows. */
  isGoldenRollWon = false;
  isFinished = false;
}

export class GoldenGatesApi extends restApi('GoldenGates', {
  previewAsync: post('preview', GoldenGatesPreview),
  /** The first roll of a game takes the bet. */
  playGameAsync: post('play-game', GoldenGatesRoll, (bet: number, requestGUID: string) => ({ bet, requestGUID })),
}) {}
export { GoldenGatesApi as IGoldenGatesGameService };
