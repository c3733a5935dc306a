import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { RewardAreaUiBuilder, RewardGroupIconBuilder } from './icons/rewardAreas';

export class RewardsCommonUiModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(RewardAreaUiBuilder).singleInstance();
    builder.registerType(RewardGroupIconBuilder);
  }
}
