import * as kit from '../../kit';

export class ThreeLineWildsSlotParams extends kit.StandardSlotParams {
  override lineCount = 3;
  override footerType = kit.FooterType.BigButtons;
  override wildIcons = [new kit.IconDescr(2), new kit.IconDescr(15)];
}

export class ThreeLineWildsModule extends kit.StandardSlotModule {
  protected override readonly slotParams = ThreeLineWildsSlotParams;
}

export class ThreeLineWildsBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertAfter(kit.IconsDrawOrderComponent, kit.FreeSpinsStartPopupComponent)
      .insertChain(kit.TouchAreaComponent, kit.TotalWinComponent, kit.FreeSpinSoundSwitcher)
      .addComponent(kit.SlotStartSoundComponent);
  }
}

export const machine: kit.Machine = { module: ThreeLineWildsModule, bootstrapper: ThreeLineWildsBootstrapper };
