import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { RespinZonesComponent } from './RespinZonesComponent';
import { Slot189ProgressiveComponent, Slot189SlotConfig } from './Slot189ProgressiveComponent';
import { Slot189SlotSwitcher } from './Slot189SlotSwitcher';
import { slot189Icons as icons } from './zones';

export class Slot189Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot189SlotConfig);
    builder.register(kit.IMultiEngineSlotParams, () => ({
      params: [new this.slotParams(), new kit.StandardSlotParams(), new kit.OneRowParams(), new kit.OneRowParams()],
      reelMappings: [0, 0, 3, 4].map((line) => ({ reel: 0, line })),
    }));
    builder.registerType(kit.MultiEngineReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerSwitcher(builder: ContainerBuilder) {
    builder.registerType(kit.RowReelsSwitchConfig).as(kit.ISlotModeSwitchConfig);
    builder.registerType(Slot189SlotSwitcher).asSelf().as(kit.ISlotSwitcher);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    kit.registerStickyIcons(builder, [1, 2, 3]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, icons.pearls);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: icons.pearls });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(RespinZonesComponent));
  }
}

export class Slot189Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.SwitcherInitComponent,
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.IconsDrawOrderComponent,
        kit.CashIconsValueComponent,
        kit.TotalWinComponent,
        kit.DenominationTooltipComponent,
        kit.Slot180SlotStartSoundComponent,
      )
      .insertAfter(Slot189ProgressiveComponent, kit.FreeSpinsComponent);
  }
}

export const machine: kit.Machine = { module: Slot189Module, bootstrapper: Slot189Bootstrapper };
