import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ActivityChallengeApi } from '../happiness/ActivityChallengeApi';
import { PetHappinessMeterStateManager } from '../happiness/PetHappinessMeterStateManager';
import { MilestoneIconFactory } from './MilestoneIconFactory';

export class PetProgressModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MilestoneIconFactory).singleInstance();
    builder.registerType(ActivityChallengeApi).singleInstance();
    builder.registerType(PetHappinessMeterStateManager).singleInstance().autoActivate();
  }
}
