import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { GoodFortuneAnimationComponent } from '../../framework/components/goodFortune/GoodFortuneAnimationComponent';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import { AccumulatorComponent } from '../../framework/components/progress/AccumulatorComponentBase';
import { ProgressPanelComponent, ProgressPanelModule } from '../../framework/components/progress/progressPanel';
import { DefaultTooltipComponent } from '../../framework/components/tooltips/tooltipComponents';
import { PrizeWheelComponent, PrizeWheelModule } from '../../framework/components/wheels/PrizeWheelComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class Slot917Module extends StandardSlotModule {
  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new JackpotPanelModule());
    builder.registerModule(new ProgressPanelModule([12]));
    builder.registerModule(new PrizeWheelModule());
  }
}

export class Slot917Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = this.withCommonEdits()
      .addComponent(DefaultTooltipComponent)
      .addComponent(GoodFortuneAnimationComponent)
      .addComponent(ProgressPanelComponent)
      .addComponent(AccumulatorComponent, [5])
      .addComponent(PrizeWheelComponent);
    SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

/** A demo machine that is made only of the kit's panels. */
export const machine: Machine = { module: Slot917Module, bootstrapper: Slot917Bootstrapper };
