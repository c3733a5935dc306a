import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot109ZeusComponent } from './Slot109ZeusComponent';

export class Slot109SymbolEnumerator extends kit.SymbolEnumerator {}

export class Slot109SlotParams extends kit.LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [new kit.SuperSymbol(2, 4, 1), new kit.SuperSymbol(14, 4, 1)];
  override wildIcons = [new kit.IconDescr(2, 4), new kit.IconDescr(14, 4)];
  override lowIcons = [6, 7, 8, 9, 10, 11, 12];
  override highIcons = [3, 4, 5];
  override scatterIcons = [new kit.IconDescr(1), new kit.IconDescr(13)];

  override createIconEnumerator() {
    return new Slot109SymbolEnumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class Slot109IconModelComponent extends kit.SceneIconModelFactory {
  protected override iconModel(names: kit.IconNamePattern) {
    const { superSymbols, resourceConvention } = this.slotParams;
    return new kit.Slot109IconModel(this.icons, this.sceneProvider.soundScene, names, superSymbols, [
      resourceConvention.animationName,
    ]);
  }
}

/** Draws the high icons above the low ones, and the listed icons above both. */
export class Slot109IconsDrawOrderComponent extends kit.UpperIconsDrawOrderComponent {
  constructor(
    private readonly highIcons = inject(Slot109SlotParams).highIcons,
    icons = [1, 13],
  ) {
    super(icons);
  }

  protected override createStaticIconsComparer() {
    this.machineEnvironment.iconRenderObject.iconDrawOrderComparer = new kit.StickyIconsComparer(
      this.highIcons,
      this.upperStaticIcons,
    );
  }

  protected override createAnimIconsComparer() {
    this.machineEnvironment.animIconRenderObject.iconDrawOrderComparer = new kit.StickyIconsComparer(
      this.highIcons,
      this.upperAnimIcons,
    );
  }
}

export class Slot109Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot109SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot109IconModelComponent).as(kit.IconModelComponent);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class Slot109Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertBefore(Slot109ZeusComponent, kit.FreeSpinsFooterController)
      .insertAfter(kit.SoundButtonComponent, kit.FreeSpinsStartPopupComponent)
      .addComponents(
        Slot109IconsDrawOrderComponent,
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
        kit.FreeSpinsSceneSwitcher,
        kit.TotalWinComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot109Module, bootstrapper: Slot109Bootstrapper };
