import * as kit from '../../kit';

export class Slot134SubstituteIconsHolder extends kit.Slot134BaseSubstituteIconsHolder {
  protected readonly substituteIcons = new Map([
    [16, 23],
    [17, 24],
  ]);
}
