import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ITabButtonFactory, tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { IPrimePassShop } from '../common/quests/passPayment';
import { QuestIndicatorDynamicAssetsProvider } from '../common/quests/QuestIndicatorDynamicAssetsProvider';
import { ExternalFlowAwaiter, IChallenges2DataProviderReader, IQuestPrizes } from '../common/quests/questServices';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import {
  Challenges2FeatureController,
  Challenges2Gate,
  Challenges2LobbyIconGate,
} from './Challenges2FeatureController';
import { Challenges2DataProvider, IChallenges2DataProviderWriter } from './data/Challenges2DataProvider';
import { Challenges2EventStream, Challenges2MessageListener } from './data/Challenges2MessageListener';
import { Challenges2Service } from './data/Challenges2Service';
import { Challenges2DynamicAssetsProvider } from './data/questArt';
import { PrimePassShop } from './pass/PrimePassShop';
import { QuestIndicatorMilestonePopupManager } from './QuestIndicatorMilestonePopupManager';
import { Challenges2WalkthroughLauncher } from './walkthrough/Challenges2WalkthroughLauncher';

class QuestsTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Challenges2,
  Challenges2LobbyIconGate,
  async () => (await import('./page/Challenges2ButtonController')).Challenges2ButtonController,
) {}

export class QuestsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Challenges2Service).singleInstance();
    builder.registerType(Challenges2Gate).singleInstance();
    builder.registerType(Challenges2LobbyIconGate).singleInstance();
    builder.registerType(ExternalFlowAwaiter).singleInstance();
    builder
      .registerType(Challenges2DataProvider)
      .as(IPlaysTurns)
      .as(IChallenges2DataProviderReader)
      .as(IChallenges2DataProviderWriter)
      .singleInstance();
    builder.registerType(Challenges2EventStream).singleInstance();
    builder.registerType(Challenges2DynamicAssetsProvider);
    builder.registerType(Challenges2MessageListener).singleInstance().autoActivate();
    builder.registerType(Challenges2WalkthroughLauncher).singleInstance();
    builder.registerType(Challenges2FeatureController).singleInstance().autoActivate();
    builder.registerType(QuestIndicatorMilestonePopupManager).asSelf().as(IQuestPrizes).singleInstance().autoActivate();
    builder.registerType(PrimePassShop).as(IPrimePassShop).singleInstance();
    builder.registerType(QuestIndicatorDynamicAssetsProvider).instancePerLifetimeScope();
    builder.registerType(QuestsTabButtonFactory).as(ITabButtonFactory);
  }
}
