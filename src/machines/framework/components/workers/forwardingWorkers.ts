import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IFakeReelsController } from '../../reels/modes/fakeReels';
import { IBonusGameController } from '../bonus/IBonusGameController';
import { IProgressController } from '../progress/IProgressController';
import { workerOn } from './workerOn';

export interface IAverageBetController {
  setAverageBet(): void;
  /** Shows the player's own bet again. */
  setLastBet(): void;
}
export const IAverageBetController = service<IAverageBetController>('IAverageBetController');

export interface IMultiplierDisplayController {
  updateMultiplierAsync(token: CancellationToken): Promise<void>;
}
export const IMultiplierDisplayController = service<IMultiplierDisplayController>('IMultiplierDisplayController');

export interface IIconSubstitutionController {
  substituteIconsAsync(token: CancellationToken): Promise<void>;
}
export const IIconSubstitutionController = service<IIconSubstitutionController>('IIconSubstitutionController');

export interface IMovingIconsController {
  prepareIconsForMovingAsync(token: CancellationToken): Promise<void>;
}
export const IMovingIconsController = service<IMovingIconsController>('IMovingIconsController');

export class BonusGameWorker extends workerOn(IBonusGameController, (bonus, token) => bonus.processBonusAsync(token)) {}
export class AverageBetWorker extends workerOn(IAverageBetController, (bets) => bets.setAverageBet()) {}
export class FakeReelsUpdateWorker extends workerOn(IFakeReelsController, (reels) => reels.updateFakeReels()) {}
export class MultiplierUpdateWorker extends workerOn(IMultiplierDisplayController, (display, token) =>
  display.updateMultiplierAsync(token),
) {}
export class SubstituteIconsWorker extends workerOn(IIconSubstitutionController, (icons, token) =>
  icons.substituteIconsAsync(token),
) {}
export class PrepareMovingIconsWorker extends workerOn(IMovingIconsController, (icons, token) =>
  icons.prepareIconsForMovingAsync(token),
) {}
export class ProgressUpdateWorker extends workerOn(IProgressController, (progress, token) =>
  progress.updateProgressAsync(token),
) {}
