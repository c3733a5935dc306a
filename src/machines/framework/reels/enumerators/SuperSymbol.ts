import { NotSupportedException } from '#core/errors';

/** One size of an icon that covers several cells. On the reels its lowest cell holds `complexIndex`. */
export class SuperSymbol {
  readonly complexIndex: number;

  constructor(
    readonly index: number,
    readonly height: number,
    readonly width = 1,
  ) {
    if (index > 99) throw new NotSupportedException('If you see this, please correct GetComplexIndex method');
    this.complexIndex = 100 * index + 10 * height + width;
  }
}
