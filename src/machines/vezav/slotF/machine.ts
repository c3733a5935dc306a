import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class SlotFSlotConfig extends kit.StandardSlotParams {
  override wildIcons = [new kit.IconDescr(2), new kit.IconDescr(12)];
}

export class SlotFModule extends kit.SlotModuleBase {
  protected override readonly slotParams = SlotFSlotConfig;

  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(kit.AspectRatioScaleComponent, { x: -30, y: 20 }, { x: 1, y: 1.12 });
    builder.registerType(kit.LayoutCenteredSceneEnvironmentComponent).as(kit.CenteredSceneEnvironmentComponent);
    builder.registerType(kit.GameFeaturesBetManager).asSelf().as(kit.GameFeatureManager);
  }
}

export class SlotFBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits();
  }
}

export const machine: kit.Machine = { module: SlotFModule, bootstrapper: SlotFBootstrapper };
