import { inject } from '#core/di/inject';
import { ApiRequestCheat } from '#framework/enums/ApiRequestCheat';
import { IReSpinsCountProvider } from '../../net/spin/ReSpinsCountProvider';

/** By reel, the place of its cheat in the list of cheat names. */
const cheatOfReel = [2, 1, 9, 10, 3];
const reSpinCheat = { reel: 4, place: 4 };

export class ReelCheatNameConvention {
  private readonly reSpinsCountProvider = inject(IReSpinsCountProvider);

  getCheatForReel(reel: number): string {
    const isReSpinCheat = reel === reSpinCheat.reel && this.reSpinsCountProvider.reSpinsCount > 0;
    return ApiRequestCheat[isReSpinCheat ? reSpinCheat.place : (cheatOfReel[reel] ?? 0)] ?? 'NoCheat';
  }
}
export { ReelCheatNameConvention as IReelCheatNameConventions };
