import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import * as kit from '../../kit';

/** A section of "custom_config.json". Its lists of jackpots begin with the lowest. */
export class Slot125SlotConfig extends kit.PooledJackpotsConfig {
  regularSpinFakeIcons = list(int, []);
  freeSpinsFakeIcons = list(int, []);
  /** The bet per line from which each jackpot is played for. */
  denominationBets = list(Number, []);
}

/** A denomination is the place of the dearest jackpot that a bet plays for. */
export class Slot125DenominationHelper extends kit.DefaultDenominationPaytables {
  private readonly config = inject(Slot125SlotConfig);

  getDenomination(bet: number) {
    return this.config.denominationBets.findLastIndex((from) => bet >= from);
  }

  /** It is known only while the player has free spins left, which keep the bet that has won them. */
  override getLastDenomination({ spinResponse }: kit.StartGameResponse) {
    return spinResponse?.freeSpins.count ? this.getDenomination(spinResponse.bet.value) : this.undefinedDenomination;
  }
}
