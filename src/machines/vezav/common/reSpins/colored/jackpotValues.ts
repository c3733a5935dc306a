import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import { Signal } from '#core/signals/Signal';
import { BetRangeDto } from '#framework/api/lobby/jackpotRecords';
import type { ITotalBetValueProvider } from '../../../../framework/net/support/ITotalBetValueProvider';
import { GameFeatureManager } from '../../../../framework/screen/bets/GameFeatureManager';

/** The amount with which a jackpot begins anew, by the range of the bet. */
export class JackpotSeedConfig {
  jackpotId = int();
  bonusSeedMultiplier = 0;
  betRanges = list(BetRangeDto, []);
}

export class JackpotBetValuesProvider implements ITotalBetValueProvider {
  private readonly gameFeatureManager = inject(GameFeatureManager);

  get totalBetValue() {
    return this.gameFeatureManager.totalFeatureValue;
  }

  get minMaxBetValue() {
    return this.gameFeatureManager.minMaxBet;
  }
}

/** Passes the value of a jackpot on to all that show it. */
export class JackpotValueSource {
  readonly valueUpdate = new Signal<[value: number]>();

  setValue(value: number) {
    this.valueUpdate.emit(value);
  }

  dispose() {
    this.valueUpdate.clear();
  }
}
