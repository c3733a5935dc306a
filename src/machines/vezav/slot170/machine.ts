import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot170ProviderFactory } from './answers';
import { quickHitIcon } from './pots';
import {
  Slot170FreeSpinsAnimationComponent,
  Slot170JackpotComponent,
  Slot170QuickHitPopupController,
  Slot170WinMessageComponent,
} from './reSpins';
import { slot170PotNames } from './Slot170.scene';
import { Slot170RespinStickyIconComponent, Slot170StickyWildsComponent } from './stickyIcons';

export class Slot170SlotParams extends kit.StandardSlotParams {
  override lineCount = 4;
}

export class Slot170Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot170SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    const further = { params: Slot170SlotParams, mapping: { reel: 0, line: 0 } };
    kit.registerRowReels(builder, Slot170SlotParams, { further });
    builder.registerType(Slot170WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(Slot170ProviderFactory).as(kit.IProviderFactory);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot170RespinStickyIconComponent, [1, 2, 3, 4]).asSelf().as(kit.ISlotComponent);
    builder.registerType(Slot170StickyWildsComponent).asSelf().as(kit.ISlotComponent).as(kit.ILineIcons);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot170PotNames));
    builder.registerType(Slot170JackpotComponent).asSelf().as(kit.JackpotPanelFillComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: [quickHitIcon] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(Slot170FreeSpinsAnimationComponent));
    builder
      .registerType(kit.ReSpinsEndPopupController, Slot170QuickHitPopupController)
      .as(kit.IEndReSpinPopupController);
  }
}

export class Slot170Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [kit.REGULAR_ENGINE_INDEX])
      .addComponents(
        kit.SwitcherInitComponent,
        kit.RowAnimReelEngine,
        kit.JackpotPanelFillComponent,
        kit.RandomWinSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot170Module, bootstrapper: Slot170Bootstrapper };
