import type { BonusPrizeType } from '#framework/enums/BonusPrizeType';

/** Turns the prizes of one type into the value, text and state of a sector. */
export abstract class AbstractStateParser<T extends { readonly type: BonusPrizeType }> {
  abstract readonly type: BonusPrizeType;

  isAccepted(prize: T) {
    return prize.type === this.type;
  }
  getValue(_prize: T) {
    return 0;
  }
  getString(prize: T) {
    return String(this.getValue(prize));
  }
  getState(_prize: T) {
    return 'default';
  }
}
