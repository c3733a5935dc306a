import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { ISlotParams } from '../../core/config/ISlotParams';
import { type IFactoryInitializer, SlotResourceAggregator } from '../../core/game/SlotResourceAggregator';
import type { MachineEnvironment } from '../../core/MachineEnvironment';
import { GameSubTypeMessage } from '../../core/messages/slotMessages';

/** The container gives the environment its scenes and services; this adds which machine it belongs to. */
export class MaasGameEnvironmentFactory {
  private readonly slotIdStorage = inject(ISlotIdStorage);

  create(environment: MachineEnvironment) {
    return Object.assign(environment, { gameSubType: new GameSubTypeMessage(this.slotIdStorage.currentSlotId) });
  }
}

/** Has a path of the machine searched in its own package first, and then in the one with its common files. */
export class MaasResourceFactoryInitializer implements IFactoryInitializer {
  private readonly resourceAggregator = inject(SlotResourceAggregator);
  private readonly slotParams = inject(ISlotParams);
  private readonly slotIdStorage = inject(ISlotIdStorage);
  /** It has no value before `initialize`. */
  resourceFactory: IResourceFactory | undefined;

  initialize() {
    const { resourceConvention: names } = this.slotParams;
    const { currentSlotId } = this.slotIdStorage;
    this.resourceAggregator.initialize(
      names.getMachinePackageName(currentSlotId),
      names.getCommonMachinePackageName(currentSlotId),
    );
    this.resourceFactory = this.resourceAggregator;
    return this.resourceFactory;
  }
}
