import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class SlotLSlotParams extends kit.StandardSlotParams {
  override wildEnumerator = new kit.FullReelWildEnumerator(this.lineCount);
}

export class SlotLIconsOrderingComponent extends kit.IconsDrawOrderComponent {
  protected override createStaticIconsComparer() {
    const isUpper = ({ id }: kit.IconPosition) => this.upperStaticIcons.includes(id);
    this.machineEnvironment.iconRenderObject.iconDrawOrderComparer = new kit.CompositeIconComparer([
      new kit.CustomizeableIconComparer(isUpper, kit.CustomizeableIconComparer.compareSpecialIcons),
      new kit.GroupedByBatchIconComparer([
        [1, 2, 5, 6, 7, 8],
        [9, 10, 11, 12, 13, 14],
      ]),
    ]);
  }
}

export class ExpandingWildActionPlanComponent extends kit.TypedActionPlanComponent(
  kit.ExpandingWildActionPlanBuilder,
) {}

export class SlotLModule extends kit.SlotModuleBase {
  protected override readonly slotParams = SlotLSlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(kit.WideningWildsComponent).as(kit.ISlotComponent);
  }
}

export class SlotLBootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.ActionPlanComponent)
      .addComponent(SlotLIconsOrderingComponent, [[2, 3, 4]])
      .addComponents(ExpandingWildActionPlanComponent, kit.LowMachinesSharedComponent);
  }
}

export const machine: kit.Machine = { module: SlotLModule, bootstrapper: SlotLBootstrapper };
