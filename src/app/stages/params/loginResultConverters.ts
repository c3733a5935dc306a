import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { ILobbyPreloader, ISecretStorePreloader } from '../IPreloader';
import { FeatureStageParams } from './FeatureStageParams';
import { LobbyStageParams } from './LobbyStageParams';
import { SecretStoreStageParams } from './SecretStoreStageParams';
import { SlotStageParams } from './SlotStageParams';
import type { PreLobbyLoginStageResult } from './stageResults';

// These turn what the login stage has found out into the parameters of the next stage.

export function toLobbyStageParams(result: PreLobbyLoginStageResult) {
  const preloader = result.preloader as ILobbyPreloader;
  return new LobbyStageParams({
    userBonusesInfo: preloader.userBonusesInfo,
    newUserBonusesInfo: preloader.newUserBonusesInfo,
    inAppMessages: preloader.inAppMessages,
    gamesInfo: preloader.gamesInfo?.response,
    isNewUser: result.isNewUser,
    isReturningUser: result.isReturningUser,
    isNewSession: true,
    vipCenterDuringLoginController: result.vipCenterDuringLoginController,
  });
}

export const toSecretStoreStageParams = ({ preloader }: PreLobbyLoginStageResult) =>
  new SecretStoreStageParams((preloader as ISecretStorePreloader).inAppMessages);

export const toFeatureStageParams = (result?: PreLobbyLoginStageResult) =>
  new FeatureStageParams(result?.isNewUser, result?.standaloneFeature);

export const toSlotStageParams = (game: GameSubType, result?: PreLobbyLoginStageResult) =>
  new SlotStageParams(game, 0, true, result?.shouldRedirectToGame, result?.isNewUser);
