import * as kit from '../../kit';

export class Slot138SubstituteProgressIconsHolder extends kit.Slot134BaseSubstituteIconsHolder {
  protected readonly substituteIcons = new Map([17, 18, 19, 20].map((id) => [id, 5]));
}

export class Slot138SubstituteWildIconsHolder extends kit.Slot134BaseSubstituteIconsHolder {
  protected readonly substituteIcons = new Map([
    [3, 22],
    [4, 23],
  ]);
}
