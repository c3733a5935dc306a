import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IVurevidButtonSource } from '../common/bottomPanel/buttonSources';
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
  VurevidRaceDataProvider,
  VurevidRewardsReader,
  // What was shown once.
  Vurevid2FinalResultsPopupChecker,
  Vurevid2MissionEndsPopupChecker,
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
    builder.registerType(VurevidMessageListener).singleInstance().autoActivate();
  }
}
