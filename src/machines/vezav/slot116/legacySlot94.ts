import * as kit from '../../kit';

// Do not reuse slot 94 infra: that machine is retired.

export class Slot94Enumerator extends kit.SymbolEnumerator {}

export class LegacySlot94SlotParams extends kit.LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [new kit.SuperSymbol(12, 4, 1), new kit.SuperSymbol(13, 4, 1)];
  override wildIcons = [new kit.IconDescr(12, 4), new kit.IconDescr(13, 4)];
  override lowIcons = [5, 6, 7, 8, 9, 10, 11];

  override createIconEnumerator() {
    return new Slot94Enumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class LegacySlot94FooterController extends kit.SlotFooterController {
  override toSkip() {
    super.toSkip();
    this.isSkip = false;
  }
}
