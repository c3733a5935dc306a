import { ICommonLobbyController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IChallenges2IndicatorManager, IQuestIndicatorLauncher } from '#machines/framework/screen/stage/slotFeatures';
import { IFeatureQuests } from '../../common/quests/featureQuests';
import { FeatureQuests } from './FeatureQuests';
import {
  Challenges2IndicatorControllerFactory,
  Challenges2IndicatorManager,
  loadSlotPanel,
  QuestLobbyPanelLauncher,
  QuestSidePanelLauncher,
} from './indicatorLaunchers';

export class QuestsIndicatorModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Challenges2IndicatorControllerFactory).singleInstance();
    builder.registerType(Challenges2IndicatorManager).as(IChallenges2IndicatorManager);
    builder.registerType(FeatureQuests).as(IFeatureQuests).singleInstance();
    builder.registerType(QuestSidePanelLauncher, loadSlotPanel).as(IQuestIndicatorLauncher).externallyOwned();
    builder.registerType(QuestLobbyPanelLauncher).as(ICommonLobbyController).singleInstance();
  }
}
