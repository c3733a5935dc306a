import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { FreeSpinsModule } from '../../framework/components/freeSpins/freeSpinsModules';
import { JackpotItemStructureType, NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { StartSlotPopupComponent } from '../../framework/components/popups/startSlot';
import { ReSpinsModule } from '../../framework/components/reSpins/reSpinsModules';
import { SocialJackpotStartResponsePanelModule } from '../../framework/components/socialJackpot/socialJackpotModules';
import type { Machine } from '../../framework/core/game/Machine';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class M extends StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new ReSpinsModule());
    builder.registerModule(new FreeSpinsModule());
    builder.registerModule(
      new SocialJackpotStartResponsePanelModule(
        NamedJackpot.Mega,
        'x',
        JackpotItemStructureType.Counting,
        Math.floor(Date.now() / 86400000),
      ),
    );
  }
}
export class B extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.addSocialJackpotComponents(this.withCommonEdits(), 'x').addComponent(
      StartSlotPopupComponent,
    );
  }
}
export const machine: Machine = { module: M, bootstrapper: B };
