import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IVurevidButtonSource } from '../common/bottomPanel/buttonSources';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { RaceRewardBundleResolver } from './data/RaceRewardBundleResolver';
import { VurevidBoardDataProvider } from './data/VurevidBoardDataProvider';
import { VurevidButtonSource } from './data/VurevidButtonSource';
import { VurevidControllerHelper } from './data/VurevidControllerHelper';
import { VurevidCycleDataProvider } from './data/VurevidCycleDataProvider';
import { VurevidDataService } from './data/VurevidDataService';
import { VurevidDynamicAssetsConfigProvider, VurevidDynamicResourceProvider } from './data/VurevidDynamicAssets';
import { VurevidAssetsChecker, VurevidGate } from './data/vurevidGates';
import { VurevidMessageListener } from './data/VurevidMessageListener';
import { VurevidMilestoneDataProvider } from './data/VurevidMilestoneDataProvider';
import { VurevidRaceDataProvider } from './data/VurevidRaceDataProvider';
import {
  Vurevid2FinalResultsPopupChecker,
  Vurevid2MissionEndsPopupChecker,
  VurevidBusinessEventStream,
  VurevidErrorsEventStream,
  VurevidExceptionHandler,
  VurevidHowToPopupChecker,
  VurevidJointTutorialChecker,
  VurevidMissionStartedPopupChecker,
  VurevidThresholdPassedFlowManager,
  VurevidToasterShownChecker,
} from './data/vurevidReporting';
import { VurevidRewardsReader } from './data/VurevidRewardsReader';
import { Vurevid2RewardsInboxPopupChecker } from './popups/Vurevid2RewardsInboxPopupChecker';
import { Vurevid2UserOfflineListener } from './popups/Vurevid2UserOfflineListener';
import { VurevidMissionStartedFlowManager } from './popups/VurevidMissionStartedFlowManager';
import { VurevidPopupsManager } from './popups/VurevidPopupsManager';
import { VurevidLauncher } from './screens/VurevidLauncher';
import { VurevidWalkthroughAvailableProvider } from './screens/VurevidWalkthroughAvailableProvider';
import { VurevidToasterCooldown } from './widget/VurevidToasterCooldown';
import { VurevidJointWidgetControllerFactory, VurevidWidgetControllerFactory } from './widget/vurevidWidgetFactories';

const services: (new () => object)[] = [
  RaceRewardBundleResolver,
  VurevidAssetsChecker,
  VurevidBoardDataProvider,
  VurevidBusinessEventStream,
  VurevidControllerHelper,
  VurevidCycleDataProvider,
  VurevidDataService,
  VurevidErrorsEventStream,
  VurevidExceptionHandler,
  VurevidGate,
  VurevidMilestoneDataProvider,
  VurevidMissionStartedFlowManager,
  VurevidRaceDataProvider,
  VurevidRewardsReader,
  VurevidToasterCooldown,
  VurevidWalkthroughAvailableProvider,
  // What was shown once.
  Vurevid2FinalResultsPopupChecker,
  Vurevid2MissionEndsPopupChecker,
  Vurevid2RewardsInboxPopupChecker,
  VurevidHowToPopupChecker,
  VurevidJointTutorialChecker,
  VurevidMissionStartedPopupChecker,
  VurevidThresholdPassedFlowManager,
  VurevidToasterShownChecker,
];

/** The team race. */
export class VurevidModule extends Module {
  load(builder: ContainerBuilder) {
    for (const type of services) builder.registerType(type).singleInstance();
    builder.registerType(VurevidDynamicAssetsConfigProvider).externallyOwned();
    builder.registerType(VurevidDynamicResourceProvider).externallyOwned();
    builder.registerType(VurevidButtonSource).as(IVurevidButtonSource).singleInstance();
    builder.registerType(VurevidWidgetControllerFactory).as(IWidgetFactory);
    builder.registerType(VurevidJointWidgetControllerFactory).as(IWidgetFactory);
    builder.registerType(VurevidMessageListener).singleInstance().autoActivate();
    builder.registerType(VurevidPopupsManager).singleInstance().autoActivate();
    builder.registerType(VurevidLauncher).singleInstance().autoActivate();
    builder.registerType(Vurevid2UserOfflineListener).singleInstance().autoActivate();
  }
}
