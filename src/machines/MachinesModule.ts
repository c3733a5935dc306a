import { ISlotStage } from '../app/stages/stageOpeners';
import { type ContainerBuilder, Module } from '../core/di/ContainerBuilder';

/** Gives the shell its way to the machines, whose code loads when the first one is opened. */
export class MachinesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(
      ISlotStage,
      () => async (stages) => stages.getStage((await import('./framework/screen/SlotStage')).SlotStage),
    );
  }
}
