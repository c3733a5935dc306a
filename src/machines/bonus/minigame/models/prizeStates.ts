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

/** Asks the parser of each prize. */
export abstract class AbstractPrizeStateProvider<T extends { readonly type: BonusPrizeType }> {
  abstract getParser(prize: T): AbstractStateParser<T>;

  getType(prize: T) {
    return this.getParser(prize).type;
  }

  getValue(prize: T) {
    return this.getParser(prize).getValue(prize);
  }

  getString(prize: T) {
    return this.getParser(prize).getString(prize);
  }

  getState(prize: T) {
    return this.getParser(prize).getState(prize);
  }
}
