import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { inject } from '#core/di/inject';
import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { ISlotParams } from '../../core/config/ISlotParams';
import { type IFactoryInitializer, SlotResourceAggregator } from '../../core/game/SlotResourceAggregator';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import { GameSubTypeMessage } from '../../core/messages/slotMessages';

/** The container gives the environment its scenes and services; this adds which machine it belongs to. */
export class MaasGameEnvironmentFactory {
  private readonly environment = inject.lazy(MachineEnvironment);
  private readonly slotIdStorage = inject(ISlotIdStorage);

  create(): MachineEnvironment {
    return Object.assign(this.environment(), { gameSubType: new GameSubTypeMessage(this.slotIdStorage.currentSlotId) });
  }
}

export class MaasResourceFactoryInitializer implements IFactoryInitializer {
  private readonly resourceAggregator = inject(SlotResourceAggregator);
  private readonly slotParams = inject.lazy(ISlotParams);
  private readonly slotIdStorage = inject(ISlotIdStorage);
  /** It has no value before `initialize`. */
  resourceFactory: IResourceFactory | undefined;

  /** The further packages are searched after the machine's own. */
  initialize(...furtherPackages: string[]) {
    const own = this.slotParams().resourceConvention.getMachinePackageName(this.slotIdStorage.currentSlotId);
    this.resourceAggregator.initialize(own, ...furtherPackages);
    this.resourceFactory = this.resourceAggregator;
  }
}
