import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot82RegularSpinComponent, Slot82StackedAnimationGenericComponent, stackedIcons } from './stackedIcons';

export class Slot82ReskinSlotParams extends kit.LowIconsSlotConfig {
  override superSymbols = stackedIcons.map((icon) => new kit.SuperSymbol(icon, 3));
  override lowIcons = [3, 4, 5, 6, 7, 8, 9];
}

export class Slot82ReskinModule extends kit.SlotModuleBase {
  protected override readonly slotParams = Slot82ReskinSlotParams;

  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(Slot82StackedAnimationGenericComponent);
    builder.registerType(kit.AspectRatioScaleComponent, { x: -30, y: 20 }, { x: 1, y: 1.12 });
    builder.registerType(kit.SoundButtonComponent, 'sound');
    builder.registerType(kit.GameFeaturesBetManager).asSelf().as(kit.GameFeatureManager);
    builder.registerType(Slot82RegularSpinComponent).as(kit.RegularSpinComponent);
  }
}

export class Slot82ReskinBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().insertChain(
      kit.FeatureAnchorComponent,
      Slot82StackedAnimationGenericComponent,
      kit.SoundButtonComponent,
    );
  }
}

export const machine: kit.Machine = { module: Slot82ReskinModule, bootstrapper: Slot82ReskinBootstrapper };
