import { BonusPrizeType } from '#framework/enums/BonusPrizeType';
import type { CoinsOrJackpotPrize } from '../bonusAnswers';
import { shortened } from './formatters';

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

export class CoinsPrizeStateParser extends AbstractStateParser<CoinsOrJackpotPrize> {
  readonly type = BonusPrizeType.COINS;

  override getValue(prize: CoinsOrJackpotPrize) {
    return prize.coinsPrize;
  }
  override getString(prize: CoinsOrJackpotPrize) {
    return shortened(prize.coinsPrize);
  }
  override getState() {
    return 'coins';
  }
}

export class JackpotPrizeStateParser extends AbstractStateParser<CoinsOrJackpotPrize> {
  readonly type = BonusPrizeType.JACKPOT;

  override getValue(prize: CoinsOrJackpotPrize) {
    return prize.jackpotId;
  }
  override getState(prize: CoinsOrJackpotPrize) {
    return ['mini', 'minor', 'major', 'grand'][prize.jackpotId] ?? 'mini';
  }
}
