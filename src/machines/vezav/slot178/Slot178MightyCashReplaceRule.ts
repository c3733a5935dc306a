import { RandomUtils } from '#engine/RandomUtils';
import type { IIconReplaceRule } from '../../framework/components/substitutes/replaceRules';

const mightyCashIcon = 29;

export class Slot178MightyCashReplaceRule implements IIconReplaceRule {
  constructor(private readonly cashIconIds: readonly number[]) {}

  isRandomWildIcon(iconId: number) {
    return iconId === mightyCashIcon;
  }

  getReplacedWildIcon() {
    return RandomUtils.randomElement(this.cashIconIds)!;
  }
}
