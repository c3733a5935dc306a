import { IZuviZezoravavGameDataService } from '#app/lobby/hosted/IZuviZezoravavGameDataService';
import { IZuviZezoravavFeatureInfo } from '#app/stages/machineServices';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { ITeamRaceButtonSource } from '../common/bottomPanel/buttonSources';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IZuviZezoravavTooltipLauncher } from '../common/sidePanel/sidePanelGuests';
import { GoalsTextProvider } from './data/GoalsTextProvider';
import { ZuviZezoravavErrorsEventStream } from './data/missionMapErrors';
import {
  ZuviZezoravavAssetsChecker,
  ZuviZezoravavBoosterRewardBehavior,
  ZuviZezoravavDynamicAssetsInfoProvider,
  ZuviZezoravavFeatureInfo,
  ZuviZezoravavGate,
  ZuviZezoravavPanelFactory,
  ZuviZezoravavWidgetFactory,
} from './data/missionMapServices';
import { ZuviZezoravavAssetsProvider } from './data/ZuviZezoravavAssetsProvider';
import { ZuviZezoravavGameDataService } from './data/ZuviZezoravavGameDataService';
import { ZuviZezoravavMessageListener } from './data/ZuviZezoravavMessageListener';
import { ZuviZezoravavLauncher, ZuviZezoravavTooltipLauncher } from './ZuviZezoravavLauncher';

export class MissionMapModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ZuviZezoravavErrorsEventStream).singleInstance();
    builder
      .registerType(ZuviZezoravavGameDataService)
      .asSelf()
      .as(IZuviZezoravavGameDataService)
      .singleInstance()
      .autoActivate();
    builder.registerType(ZuviZezoravavAssetsProvider).externallyOwned();
    builder.registerType(GoalsTextProvider).externallyOwned();
    builder.registerType(ZuviZezoravavAssetsChecker).singleInstance();
    builder.registerType(ZuviZezoravavDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(ZuviZezoravavGate).singleInstance();
    builder.registerType(ZuviZezoravavFeatureInfo).as(IZuviZezoravavFeatureInfo).singleInstance();
    builder
      .registerType(ZuviZezoravavMessageListener)
      .singleInstance()
      .autoActivate()
      .onActivated((listener) => listener.subscribe());
    builder.registerType(ZuviZezoravavLauncher).as(ITeamRaceButtonSource).singleInstance().autoActivate();
    builder.registerType(ZuviZezoravavTooltipLauncher).as(IZuviZezoravavTooltipLauncher).singleInstance();
    builder.registerType(ZuviZezoravavPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(ZuviZezoravavWidgetFactory).as(IWidgetFactory);
    builder.registerType(ZuviZezoravavBoosterRewardBehavior).as(IRewardBehaviorController).singleInstance();
  }
}
