import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class SlotGModule extends kit.SlotModuleBase {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeFallModule());
  }
}

export class SlotGBootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(kit.FreeFallActionPlanBuilderComponent);
    this.withCommonEdits()
      .insertChain(kit.FeatureAnchorComponent, kit.FreeFallSecondComponent, kit.FreeFallThirdComponent)
      .moveAfter(kit.MaasModuleComponent, kit.FreeFallThirdComponent)
      .moveAfter(kit.WinMessageComponent, kit.MaasModuleComponent)
      .moveAfter(kit.FreeSpinsStartPopupComponent, kit.WinMessageComponent)
      .insertBefore(kit.StartPopupComponent, kit.InGameBonusComponent);
  }
}

export const machine: kit.Machine = { module: SlotGModule, bootstrapper: SlotGBootstrapper };
