import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { pickBalanceOf, spendPick } from '../extraPicks/ExtraPickApi.standin';
import { coins, grantReward } from '../rewards/BundlesApi.standin';
import { BoardMemoryGameApi } from './BoardMemoryGameApi';
import { MemoryGameItemState } from './memoryBoardRecords';

const GAME = 'MemoryBoard';
const BOARDS = 3;
const MATCH = 3;
/** The last is the grand prize, whose match ends the board. Each board pays once more than the one before. */
const prizes = [5000, 10_000, 25_000, 100_000];
const GRAND_PRIZE = prizes.length - 1;

interface Card {
  readonly prizeId: number;
  state: MemoryGameItemState;
}
const memoryBoard = playerState('memoryBoard', (player) => ({ boardId: 1, cards: dealCards(player) }));

function dealCards({ random }: Player): Card[] {
  const deck = prizes.flatMap((_amount, prizeId) => Array<number>(MATCH).fill(prizeId));
  return [...deck].map(() => ({
    prizeId: deck.splice(random.next(deck.length), 1)[0]!,
    state: MemoryGameItemState.CLOSED,
  }));
}

const prizeOf = (prizeId: number, boardId: number) => coins(prizes[prizeId]! * boardId);

function showCard({ prizeId, state }: Card, position: number, boardId: number) {
  const prizeInfo = { prizeId, jackpot: prizeId === GRAND_PRIZE, rewards: [prizeOf(prizeId, boardId)] };
  return { position, state, prizeInfo: state === MemoryGameItemState.CLOSED ? undefined : prizeInfo };
}

/** True when that completes a match. */
function turnCard(card: Card, cards: Card[]): boolean {
  card.state = MemoryGameItemState.OPENED;
  const alike = cards.filter(({ prizeId, state }) => prizeId === card.prizeId && state === MemoryGameItemState.OPENED);
  if (alike.length < MATCH) return false;
  for (const one of alike) one.state = MemoryGameItemState.MATCHED;
  return true;
}

export default answers(BoardMemoryGameApi, {
  getGameInfoAsync: ({ gameId }, player) => {
    const { boardId, cards } = player.state(memoryBoard);
    return {
      gameId: Number(gameId),
      boardId,
      items: cards.map((card, position) => showCard(card, position, boardId)),
      boardsRewards: Array.from({ length: BOARDS }, (_none, index) => [prizeOf(GRAND_PRIZE, index + 1)]),
      extraPickBalance: pickBalanceOf(player, GAME),
    };
  },
  pickAsync: (fields, player) => {
    const board = player.state(memoryBoard);
    const { boardId, cards } = board;
    const position = Number(fields.position);
    const card = Number(fields.boardId) === boardId ? cards[position] : undefined;
    if (card?.state !== MemoryGameItemState.CLOSED) return refuse(ErrorCodes.CONFLICT, 'no closed card lies there');
    spendPick(player, GAME);
    const isMatch = turnCard(card, cards);
    const boardFinished = isMatch && card.prizeId === GRAND_PRIZE;
    if (boardFinished) Object.assign(board, { boardId: (boardId % BOARDS) + 1, cards: dealCards(player) });
    return {
      pickedItem: showCard(card, position, boardId),
      rewards: isMatch ? [grantReward(player, prizeOf(card.prizeId, boardId))] : [],
      boardFinished,
      extraPickBalance: pickBalanceOf(player, GAME),
    };
  },
});
