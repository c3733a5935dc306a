import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import { StickyIconsComparer } from '../../framework/components/sticky/StickyIconsOrderingComponent';
import { IconDescr } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { IconModelComponent, SceneIconModelFactory } from '../../framework/reels/components/IconModelComponent';
import { UpperIconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { LowIconsSlotConfig } from '../../framework/reels/components/LowIconsSlotConfig';
import { SuperSymbol } from '../../framework/reels/enumerators/SuperSymbol';
import { SymbolEnumerator } from '../../framework/reels/enumerators/SymbolEnumerator';
import { type IconNamePattern } from '../../framework/reels/icons/IconNamePattern';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { FreeSpinsSceneSwitcher } from '../../framework/wins/mystery/sceneSwitchers';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SoundButtonComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { Slot109IconModel } from '../common/Slot109IconModel';
import { Slot109ZeusComponent } from './Slot109ZeusComponent';

export class Slot109SymbolEnumerator extends SymbolEnumerator {}

export class Slot109SlotParams extends LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [new SuperSymbol(2, 4, 1), new SuperSymbol(14, 4, 1)];
  override wildIcons = [new IconDescr(2, 4), new IconDescr(14, 4)];
  override lowIcons = [6, 7, 8, 9, 10, 11, 12];
  override highIcons = [3, 4, 5];
  override scatterIcons = [new IconDescr(1), new IconDescr(13)];

  override createIconEnumerator() {
    return new Slot109SymbolEnumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class Slot109IconModelComponent extends SceneIconModelFactory {
  protected override iconModel(names: IconNamePattern) {
    const { superSymbols, resourceConvention } = this.slotParams;
    return new Slot109IconModel(this.icons, this.sceneProvider.soundScene, names, superSymbols, [
      resourceConvention.animationName,
    ]);
  }
}

/** Draws the high icons above the low ones, and the listed icons above both. */
export class Slot109IconsDrawOrderComponent extends UpperIconsDrawOrderComponent {
  constructor(
    private readonly highIcons = inject(Slot109SlotParams).highIcons,
    icons = [1, 13],
  ) {
    super(icons);
  }

  protected override createStaticIconsComparer() {
    this.machineEnvironment.iconRenderObject.iconDrawOrderComparer = new StickyIconsComparer(
      this.highIcons,
      this.upperStaticIcons,
    );
  }

  protected override createAnimIconsComparer() {
    this.machineEnvironment.animIconRenderObject.iconDrawOrderComparer = new StickyIconsComparer(
      this.highIcons,
      this.upperAnimIcons,
    );
  }
}

export class Slot109Module extends StandardSlotModule {
  protected override readonly slotParams = Slot109SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot109IconModelComponent).as(IconModelComponent);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
  }
}

export class Slot109Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertBefore(Slot109ZeusComponent, FreeSpinsFooterController)
      .insertAfter(SoundButtonComponent, FreeSpinsStartPopupComponent)
      .addComponents(
        Slot109IconsDrawOrderComponent,
        RandomWinSoundComponent,
        FreeSpinSoundSwitcher,
        FreeSpinsSceneSwitcher,
        TotalWinComponent,
      );
  }
}

export const machine: Machine = { module: Slot109Module, bootstrapper: Slot109Bootstrapper };
