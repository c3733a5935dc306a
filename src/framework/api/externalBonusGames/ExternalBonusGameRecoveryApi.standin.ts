import { answers, playerState } from '#standin/answers';
import type { ExternalBonusGameType } from '../../enums/ExternalBonusGameType';
import { ExternalBonusGameRecoveryApi } from './ExternalBonusGameRecoveryApi';

export const unfinishedBonusGames = playerState('unfinishedBonusGames', (): ExternalBonusGameType[] => []);

export default answers(ExternalBonusGameRecoveryApi, {
  getRecoverableTypesAsync: (_fields, player) => ({ types: player.state(unfinishedBonusGames) }),
});
