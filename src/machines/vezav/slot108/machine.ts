import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot108BurningWildsComponent } from './Slot108BurningWildsComponent';

export class Slot108SlotParams extends kit.StandardSlotParams {
  override reelCount = 6;
  override lineCount = 5;
  override footerType = kit.FooterType.BigButtons;
  override wildIcons = [0, 14, 15, 16, 17, 18, 19, 20, 21].map((id) => new kit.IconDescr(id));
}

export class Slot108Module extends kit.SlotModuleBase {
  protected override readonly slotParams = Slot108SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
  }
}

export class Slot108Bootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponents(
        Slot108BurningWildsComponent,
        kit.IconsDrawOrderComponent,
        kit.RandomWinSoundComponent,
        kit.TotalWinComponent,
        kit.SlotStartSoundComponent,
      )
      .removeComponent(kit.WildActivatorComponent);
  }
}

export const machine: kit.Machine = { module: Slot108Module, bootstrapper: Slot108Bootstrapper };
