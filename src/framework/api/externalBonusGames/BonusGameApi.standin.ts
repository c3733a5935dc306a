import { answers, ErrorCodes, type Player, playerState } from '#standin/answers';
import { BonusGameApi } from './BonusGameApi';

interface PickGame {
  readonly id: string;
  /** Each item has its coins. */
  readonly prizes: readonly number[];
  readonly pickCount: number;
  readonly picks: number[];
}

const bonusGames = playerState('externalBonusGames', (): PickGame[] => []);

/** Gives the player a game in which `pickCount` of the prizes are picked, each by the request `{ index }`. */
export function grantBonusGame(player: Player, id: string, prizes: readonly number[], pickCount: number) {
  player.state(bonusGames).push({ id, prizes, pickCount, picks: [] });
}

const gameOf = (player: Player, id: unknown) =>
  player.state(bonusGames).find((game) => game.id === id) ?? player.refuse(ErrorCodes.NOT_FOUND, 'no such bonus game');
const itemsOf = ({ prizes, picks }: PickGame) =>
  prizes.map((coins, index) => (picks.includes(index) ? { index, coins } : { index }));
const infoOf = ({ prizes, picks, pickCount }: PickGame) => ({
  picksLeft: pickCount - picks.length,
  totalWin: picks.reduce((total, index) => total + prizes[index]!, 0),
});
const stateOf = (game: PickGame) => ({ gameId: game.id, items: itemsOf(game), combinations: [], info: infoOf(game) });

export default answers(BonusGameApi, {
  getBonusGameInfoAsync: ({ id }, player) => stateOf(gameOf(player, id)),
  getGamePreviewAsync: ({ id }, player) => stateOf({ ...gameOf(player, id), picks: [] }),
  // A pick that is sent again, or after the end, changes nothing.
  playBonusGameAsync({ id, request }, player) {
    const game = gameOf(player, id);
    const { picks, prizes, pickCount } = game;
    const index = Number((request as { index?: number } | undefined)?.index);
    if (prizes[index] === undefined) player.refuse(ErrorCodes.NOT_FOUND, 'no such item');
    if (picks.length < pickCount && !picks.includes(index)) {
      picks.push(index);
      if (picks.length === pickCount) player.addCoins(infoOf(game).totalWin);
    }
    return {
      selectedItems: itemsOf(game).filter((item) => 'coins' in item),
      combinations: [],
      gameOver: picks.length === pickCount,
      info: infoOf(game),
      roundId: picks.length,
    };
  },
});
