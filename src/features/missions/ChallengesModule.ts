import { ICommonLobbyController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ChallengesGroup } from '#framework/api/challenges/ChallengesGroup';
import { IMissionIndicatorLauncher } from '#machines/framework/screen/stage/slotFeatures';
import {
  ChallengeIndicatorController,
  IChallengeIndicatorController,
} from '../common/quests/missions/ChallengeIndicatorController';
import { IChallengesController } from '../common/quests/missionServices';
import { ChallengeMessageListener } from './ChallengeMessageListener';
import { ChallengesApi } from './ChallengesApi';
import { ChallengesController } from './ChallengesController';
import { ChallengesDataProvider } from './ChallengesDataProvider';
import { ChallengesIndicatorManager } from './ChallengesIndicatorManager';
import { ChallengesScreenManager } from './ChallengesScreenManager';
import { CustomChallengeInfoAssets } from './CustomChallengeInfoAssets';

class CustomChallengeIndicatorController extends ChallengeIndicatorController {
  readonly challengesGroup = ChallengesGroup.Custom;
}

export class ChallengesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ChallengesApi).singleInstance();
    builder.registerType(ChallengeMessageListener).singleInstance();
    builder.registerType(ChallengesDataProvider).singleInstance();
    // It must hear the first statuses of the switches, which the sign-in brings.
    builder.registerType(ChallengesController).asSelf().as(IChallengesController).singleInstance().autoActivate();
    builder.registerType(CustomChallengeIndicatorController).as(IChallengeIndicatorController).singleInstance();
    builder
      .registerType(ChallengesIndicatorManager)
      .asSelf()
      .as(IMissionIndicatorLauncher)
      .as(ICommonLobbyController)
      .singleInstance();
    builder.registerType(ChallengesScreenManager).singleInstance().autoActivate();
    builder.registerType(CustomChallengeInfoAssets);
  }
}
