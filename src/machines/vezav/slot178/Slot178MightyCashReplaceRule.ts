import { RandomUtils } from '#engine/RandomUtils';
import * as kit from '../../kit';

export class Slot178MightyCashReplaceRule implements kit.IIconReplaceRule {
  constructor(private readonly cashIconIds: readonly number[]) {}

  isRandomWildIcon(iconId: number) {
    return iconId === kit.Slot178Constants.CASH_PLACEHOLDER;
  }

  getReplacedWildIcon() {
    return RandomUtils.randomElement(this.cashIconIds)!;
  }
}
