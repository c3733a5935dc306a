import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import { FooterType, IconDescr } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { IconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { LowIconsSlotConfig } from '../../framework/reels/components/LowIconsSlotConfig';
import { SuperSymbol } from '../../framework/reels/enumerators/SuperSymbol';
import { SymbolEnumerator } from '../../framework/reels/enumerators/SymbolEnumerator';
import { FooterComponent } from '../../framework/screen/footer/FooterComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { SlotFooterController } from '../../framework/screen/footer/SlotFooterController';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { SlotBootstrapperBase } from '../common/assembly/SlotBootstrapperBase';
import { SlotModuleBase } from '../common/assembly/SlotModuleBase';
import { ShiftRespinComponent, WildAnticipationComponent } from './wildComponents';

const tall = (height: number, ...icons: number[]) => icons.map((icon) => new SuperSymbol(icon, height, 1));

export class Slot116Enumerator extends SymbolEnumerator {}

export class Slot116SlotParams extends LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [...tall(2, 3, 4, 5), ...tall(4, 12, 13)];
  override wildIcons = [new IconDescr(12, 4), new IconDescr(13, 4)];
  override lowIcons = [6, 7, 8, 9, 10, 11];
  override footerType = FooterType.BigButtons;

  override createIconEnumerator() {
    return new Slot116Enumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class Slot116FooterController extends SlotFooterController {
  override toSkip() {
    super.toSkip();
    this.isSkip = false;
  }
}

export class Slot116WildAnticipationComponent extends WildAnticipationComponent {
  protected override toMakeRequestOnTriggered() {
    this.stopAnimation();
    super.toMakeRequestOnTriggered();
  }

  protected override async showWildAnticipationAsync() {}
}

export class Slot116ShiftRespinComponent extends ShiftRespinComponent {
  protected override applyShiftInFinishRespin() {
    this.stopAnimation(0);
  }

  protected override toMakeRequestOnTriggered() {
    this.stopAnimation();
    if (!this.isFinishReSpin) return;
    this.dancer.postStateMachineEvent('static');
    this.clearAndApplyShift(this.iconIndex, 0);
  }
}

export class Slot116Module extends SlotModuleBase {
  protected override readonly slotParams = Slot116SlotParams;

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot116WildAnticipationComponent).as(WildAnticipationComponent);
    builder.registerType(Slot116ShiftRespinComponent, 13).as(ShiftRespinComponent);
    builder.registerType(FooterComponent, Slot116FooterController).as(FreeSpinsFooterController);
  }
}

export class Slot116Bootstrapper extends SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertChain(
        FreeSpinsStartPopupComponent,
        SlotStartSoundComponent,
        IconsDrawOrderComponent,
        FreeSpinSoundSwitcher,
        RandomWinSoundComponent,
        WildAnticipationComponent,
        ShiftRespinComponent,
      )
      .addComponent(TotalWinComponent);
  }
}

export const machine: Machine = { module: Slot116Module, bootstrapper: Slot116Bootstrapper };
