import { ICommonLobbyController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IChallenges2IndicatorManager, IQuestIndicatorLauncher } from '#machines/framework/screen/stage/slotFeatures';
import { ITabButtonFactory, tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { ExternalFlowAwaiter, IChallenges2DataProviderReader } from '../common/quests/questServices';
import {
  Challenges2FeatureController,
  Challenges2Gate,
  Challenges2LobbyIconGate,
} from './Challenges2FeatureController';
import { Challenges2DataProvider, IChallenges2DataProviderWriter } from './data/Challenges2DataProvider';
import { Challenges2MessageListener } from './data/Challenges2MessageListener';
import { Challenges2Service } from './data/Challenges2Service';
import { Challenges2IndicatorManager, QuestSidePanelLauncher } from './indicators/indicatorLaunchers';
import { QuestPopupsManager } from './QuestPopupsManager';
import { Challenges2WalkthroughLauncher } from './walkthrough/Challenges2WalkthroughLauncher';

class QuestsTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Challenges2,
  Challenges2LobbyIconGate,
  async () => (await import('./page/QuestsTabButtonController')).QuestsTabButtonController,
) {}

export class QuestsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Challenges2Service).singleInstance();
    builder.registerType(Challenges2Gate).singleInstance();
    builder.registerType(Challenges2LobbyIconGate).singleInstance();
    builder.registerType(ExternalFlowAwaiter).singleInstance();
    builder
      .registerType(Challenges2DataProvider)
      .as(IChallenges2DataProviderReader)
      .as(IChallenges2DataProviderWriter)
      .singleInstance();
    builder.registerType(Challenges2MessageListener).singleInstance().autoActivate();
    builder.registerType(Challenges2WalkthroughLauncher).singleInstance();
    builder.registerType(Challenges2FeatureController).singleInstance().autoActivate();
    builder.registerType(QuestPopupsManager).singleInstance().autoActivate();
    builder.registerType(QuestsTabButtonFactory).as(ITabButtonFactory);
    builder.registerType(Challenges2IndicatorManager).as(IChallenges2IndicatorManager);
    builder.registerType(QuestSidePanelLauncher).as(IQuestIndicatorLauncher).as(ICommonLobbyController);
  }
}
