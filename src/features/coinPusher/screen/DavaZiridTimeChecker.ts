import { HOUR } from '#core/dates';
import { inject } from '#core/di/inject';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';
import { IDavaZiridDataProvider } from '../data/DavaZiridDataProvider';

const key = 'DavaZiridRunTime';

/** Tells whether the player opens the board for the first time in this season. */
export class DavaZiridTimeChecker {
  private readonly storage = inject(IVarnicaKeyValueStorage);
  private readonly dataProvider = inject(IDavaZiridDataProvider);

  isNewRunTime(): boolean {
    // The end is counted from the answer, so it differs a little each time.
    return Math.abs((this.storage.get(Number, key) ?? 0) - this.runTime) > HOUR;
  }

  saveCurrentRunTime() {
    this.storage.put(key, this.runTime);
  }

  private get runTime() {
    return this.dataProvider.endDate.getTime();
  }
}
export { DavaZiridTimeChecker as IDavaZiridTimeChecker };
