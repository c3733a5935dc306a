import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PetHappinessMeterStateManager } from '../happiness/PetHappinessMeterStateManager';
import { MilestoneIconFactory } from './MilestoneIconFactory';

export class PetProgressModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MilestoneIconFactory).singleInstance();
    builder.registerType(PetHappinessMeterStateManager).singleInstance();
  }
}
