import { IconDescr } from '../../framework/core/config/StandardSlotParams';
import { LowIconsSlotConfig } from '../../framework/reels/components/LowIconsSlotConfig';
import { SuperSymbol } from '../../framework/reels/enumerators/SuperSymbol';
import { SymbolEnumerator } from '../../framework/reels/enumerators/SymbolEnumerator';
import { SlotFooterController } from '../../framework/screen/footer/SlotFooterController';

// Do not reuse slot 94 infra: that machine is retired.

export class Slot94Enumerator extends SymbolEnumerator {}

export class LegacySlot94SlotParams extends LowIconsSlotConfig {
  override lineCount = 4;
  override superSymbols = [new SuperSymbol(12, 4, 1), new SuperSymbol(13, 4, 1)];
  override wildIcons = [new IconDescr(12, 4), new IconDescr(13, 4)];
  override lowIcons = [5, 6, 7, 8, 9, 10, 11];

  override createIconEnumerator() {
    return new Slot94Enumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }
}

export class LegacySlot94FooterController extends SlotFooterController {
  override toSkip() {
    super.toSkip();
    this.isSkip = false;
  }
}
