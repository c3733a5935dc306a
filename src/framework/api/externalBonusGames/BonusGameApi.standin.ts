import { answers, ErrorCodes, type Partly, type Player } from '#standin/answers';
import { BonusGameApi } from './BonusGameApi';
import type { ExternalBonusGameRoundDto, ExternalBonusGameStateDto } from './externalBonusGameRecords';

/** The next outcomes "bonusGameState" and "bonusGameRound" are the answers; without one there is no such game. */
const next = <T>(player: Player, name: string) =>
  player.takeNextOutcome<Partly<T>>(name) ?? player.refuse(ErrorCodes.NOT_FOUND, 'no such bonus game');

export default answers(BonusGameApi, {
  getBonusGameInfoAsync: (_fields, player) => next<ExternalBonusGameStateDto>(player, 'bonusGameState'),
  getGamePreviewAsync: (_fields, player) => next<ExternalBonusGameStateDto>(player, 'bonusGameState'),
  playBonusGameAsync: (_fields, player) => next<ExternalBonusGameRoundDto>(player, 'bonusGameRound'),
});
