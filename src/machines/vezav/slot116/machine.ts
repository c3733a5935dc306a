import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { ShiftRespinComponent, WildAnticipationComponent } from './wildComponents';

const tall = (height: number, ...icons: number[]) => icons.map((icon) => new kit.SuperSymbol(icon, height, 1));

export class Slot116Enumerator extends kit.SymbolEnumerator {}

export class Slot116SlotParams extends kit.LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [...tall(2, 3, 4, 5), ...tall(4, 12, 13)];
  override wildIcons = [new kit.IconDescr(12, 4), new kit.IconDescr(13, 4)];
  override lowIcons = [6, 7, 8, 9, 10, 11];
  override footerType = kit.FooterType.BigButtons;

  override createIconEnumerator() {
    return new Slot116Enumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class Slot116FooterController extends kit.SlotFooterController {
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

export class Slot116Module extends kit.SlotModuleBase {
  protected override readonly slotParams = Slot116SlotParams;

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot116WildAnticipationComponent).as(WildAnticipationComponent);
    builder.registerType(Slot116ShiftRespinComponent, 13).as(ShiftRespinComponent);
    builder.registerType(kit.FooterComponent, Slot116FooterController).as(kit.FreeSpinsFooterController);
  }
}

export class Slot116Bootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertChain(
        kit.FreeSpinsStartPopupComponent,
        kit.SlotStartSoundComponent,
        kit.IconsDrawOrderComponent,
        kit.FreeSpinSoundSwitcher,
        kit.RandomWinSoundComponent,
        WildAnticipationComponent,
        ShiftRespinComponent,
      )
      .addComponent(kit.TotalWinComponent);
  }
}

export const machine: kit.Machine = { module: Slot116Module, bootstrapper: Slot116Bootstrapper };
