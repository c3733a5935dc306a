import { ILobbyButtonController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPalaceButtonSource } from '../common/bottomPanel/buttonSources';
import { IPalaceTimeBonusService } from '../common/inApp/inAppServices';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import {
  IPalaceBuildAllRoomStrategy,
  PalaceCurrentRoomBuildAllStrategy,
} from './building/PalaceCurrentRoomBuildAllStrategy';
import { PalaceButtonSource } from './data/PalaceButtonSource';
import { PalaceDynamicAssetsProvider } from './data/PalaceDynamicAssetsProvider';
import { PalaceErrorsEventStream } from './data/PalaceErrorsEventStream';
import { PalaceExceptionHandler } from './data/PalaceExceptionHandler';
import { PalaceAssetsChecker, PalaceGate, PalaceLeavesAvailabilityService } from './data/palaceGates';
import { PalaceGoldiesCapChecker } from './data/PalaceGoldiesCapChecker';
import { PalaceGoldiesRewardBehavior } from './data/PalaceGoldiesRewardBehavior';
import { PalaceItemsInfoProvider, ReadyItemsToBuildDataProvider } from './data/PalaceItemsInfoProvider';
import { PalaceMessageListener } from './data/PalaceMessageListener';
import { PalaceRoomsRepository } from './data/PalaceRoomsRepository';
import { IPalaceProgressProvider, PalaceService } from './data/PalaceService';
import { PalaceStarsBalanceDataService } from './data/PalaceStarsBalanceDataService';
import { ReceivedItemsVisitStep } from './items/ReceivedItemsVisitStep';
import { PalaceLobbyStickyButtonController } from './lobby/PalaceLobbyStickyButtonController';
import { PalaceLauncher } from './screen/PalaceLauncher';
import { IPalaceVisitStep } from './screen/PalaceVisitSteps';
import { PalacePaymentPageTriggerProvider } from './stars/PalacePaymentPageTriggerProvider';
import { CollectTimeBonusVisitStep } from './timeBonus/CollectTimeBonusVisitStep';
import { PalaceTimeBonusService } from './timeBonus/PalaceTimeBonusService';
import { PalaceRoomChatService } from './walkthrough/PalaceRoomChatService';
import { PalaceTimeBonusWalkthroughHelper } from './walkthrough/PalaceTimeBonusWalkthroughHelper';
import { WalkthroughVisitStep } from './walkthrough/WalkthroughVisitStep';
import { PalaceWheelLauncher } from './wheel/PalaceWheelLauncher';
import { WaitingWheelVisitStep } from './wheel/WaitingWheelVisitStep';
import { PalaceWidgetFactory } from './widget/PalaceWidgetFactory';

export class PalaceModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PalaceRoomsRepository).singleInstance();
    builder.registerType(PalaceService).asSelf().as(IPalaceProgressProvider).singleInstance();
    builder.registerType(PalaceMessageListener).singleInstance();
    builder.registerType(PalaceExceptionHandler).singleInstance();
    builder.registerType(PalaceErrorsEventStream).singleInstance();
    builder.registerType(PalaceDynamicAssetsProvider).externallyOwned();
    builder.registerType(PalaceAssetsChecker).singleInstance();
    builder.registerType(PalaceGate).singleInstance();
    builder.registerType(PalaceButtonSource).as(IPalaceButtonSource).singleInstance();
    builder.registerType(PalaceStarsBalanceDataService).singleInstance();
    builder.registerType(PalaceGoldiesCapChecker).singleInstance();
    builder.registerType(PalaceGoldiesRewardBehavior).as(IRewardBehaviorController).singleInstance();
    builder.registerType(PalaceLeavesAvailabilityService).singleInstance();
    builder.registerType(PalaceItemsInfoProvider).singleInstance();
    builder.registerType(ReadyItemsToBuildDataProvider).singleInstance();
    builder.registerType(PalaceCurrentRoomBuildAllStrategy).as(IPalaceBuildAllRoomStrategy).singleInstance();
    builder.registerType(PalaceRoomChatService).singleInstance();
    builder.registerType(PalacePaymentPageTriggerProvider).singleInstance();
    builder.registerType(PalaceTimeBonusService).asSelf().as(IPalaceTimeBonusService).as(IPlaysTurns).singleInstance();
    builder.registerType(PalaceWheelLauncher).singleInstance();
    builder.registerType(ReceivedItemsVisitStep).as(IPalaceVisitStep);
    builder.registerType(WalkthroughVisitStep).as(IPalaceVisitStep);
    builder.registerType(CollectTimeBonusVisitStep).as(IPalaceVisitStep);
    builder.registerType(WaitingWheelVisitStep).as(IPalaceVisitStep);
    builder.registerType(PalaceTimeBonusWalkthroughHelper).externallyOwned();
    builder.registerType(PalaceLobbyStickyButtonController).as(ILobbyButtonController).singleInstance();
    builder.registerType(PalaceWidgetFactory).as(IWidgetFactory);
    builder.registerType(PalaceLauncher).singleInstance().autoActivate();
  }
}
