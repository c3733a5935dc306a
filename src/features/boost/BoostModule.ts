import { ILobbyButtonController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BoostMessagingProviderFactory } from '../common/boost/BoostMessagingListener';
import { IBoostProvider } from '../common/boost/IBoostProvider';
import { IBoostTabFactory } from '../common/boost/IBoostTab';
import { IFeatureBoostersManager } from '../common/boost/IFeatureBoostersManager';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { BoostApi } from './BoostApi';
import {
  BoosterIndicatorService,
  BoosterRewardBehavior,
  FeatureBoostersManager,
} from './boosters/FeatureBoostersManager';
import { BoostLauncher } from './BoostLauncher';
import { BoostProvider } from './BoostProvider';

export class BoostModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BoostApi).singleInstance();
    builder.registerType(BoostMessagingProviderFactory).singleInstance();
    builder.registerType(BoostProvider).as(IBoostProvider).singleInstance();
    builder.registerType(BoostLauncher).as(IBoostTabFactory).as(ILobbyButtonController).singleInstance();
    builder.registerType(BoosterIndicatorService).singleInstance();
    builder.registerType(FeatureBoostersManager).asSelf().as(IFeatureBoostersManager).singleInstance();
    builder.registerType(BoosterRewardBehavior).as(IRewardBehaviorController).singleInstance();
  }
}
