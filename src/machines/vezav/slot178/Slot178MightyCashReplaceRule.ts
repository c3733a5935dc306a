import { RandomUtils } from '#engine/RandomUtils';
import type * as kit from '../../kit';

const mightyCashIcon = 29;

export class Slot178MightyCashReplaceRule implements kit.IIconReplaceRule {
  constructor(private readonly cashIconIds: readonly number[]) {}

  isRandomWildIcon(iconId: number) {
    return iconId === mightyCashIcon;
  }

  getReplacedWildIcon() {
    return RandomUtils.randomElement(this.cashIconIds)!;
  }
}
