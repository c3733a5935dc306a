import type { GameSubType } from '../../api/lobby/GameSubType';
import type { GetGamesInfoResponse } from '../../api/lobby/GetGamesInfoResponse';

/** The lobby's machines, with the answer that they came in. */
export class GameInfoData {
  readonly subGames: readonly GameSubType[];

  constructor(readonly response: GetGamesInfoResponse) {
    this.subGames = (response.games ?? []).flatMap(({ subGames = [] }) => subGames);
  }
}

/** Sent for each new answer of the server, before the one who asked gets it. */
export class GamesInfoReceivedEvent {
  constructor(readonly gamesInfo: GameInfoData) {}
}
