import type { ISize } from '#engine/graphics/math/Size';
import { RandomUtils } from '#engine/RandomUtils';
import { StandardSlotParams } from '../../core/config/StandardSlotParams';
import { SymbolEnumerator } from '../enumerators/SymbolEnumerator';

/** The parameters of a machine with super symbols. Where one does not fit, one of `lowIcons` stands in for it. */
export class LowIconsSlotConfig extends StandardSlotParams {
  readonly correctionFunc = () => RandomUtils.randomElement(this.lowIcons) ?? 0;

  override createIconEnumerator() {
    return new SymbolEnumerator(this.reelCount, this.lineCount, this.superSymbols, this.correctionFunc);
  }

  override createReelConfig(area?: ISize) {
    const config = super.createReelConfig(area);
    const tallest = Math.max(1, ...this.superSymbols.map(({ height }) => height));
    config.offset.set(0, config.symbolSize.y * (1 - tallest));
    return config;
  }
}
