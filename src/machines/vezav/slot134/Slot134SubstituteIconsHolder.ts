import { Slot134BaseSubstituteIconsHolder } from '../../framework/components/substitutes/substituteIconsHolders';

export class Slot134SubstituteIconsHolder extends Slot134BaseSubstituteIconsHolder {
  protected readonly substituteIcons = new Map([
    [16, 23],
    [17, 24],
  ]);
}
