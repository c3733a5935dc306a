import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class Slot917Module extends kit.StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule());
    builder.registerModule(new kit.ProgressPanelModule([12]));
    builder.registerModule(new kit.PrizeWheelModule());
  }
}

export class Slot917Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = this.withCommonEdits()
      .addComponent(kit.DefaultTooltipComponent)
      .addComponent(kit.GoodFortuneAnimationComponent)
      .addComponent(kit.ProgressPanelComponent)
      .addComponent(kit.AccumulatorComponent, [5])
      .addComponent(kit.PrizeWheelComponent);
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

/** A demo machine that is made only of the kit's panels. */
export const machine: kit.Machine = { module: Slot917Module, bootstrapper: Slot917Bootstrapper };
