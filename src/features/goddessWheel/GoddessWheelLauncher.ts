import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import type { IBoostWheel } from '../common/bottomPanel/carouselBonuses';
import { IWheelDataProvider } from './GoddessWheelDataProvider';
import { GoddessWheelExceptionHandler } from './GoddessWheelExceptionHandler';
import { GoddessWheelSkinResolver } from './GoddessWheelSkinResolver';

/** Tells the carousel when the wheel can be spun, and opens it. */
export class GoddessWheelLauncher implements IBoostWheel {
  private readonly skinResolver = inject(GoddessWheelSkinResolver);
  private readonly wheelDataProvider = inject(IWheelDataProvider);
  private readonly popups = inject(IPopupQueue);
  private readonly balance = inject(IBalanceController);
  private readonly errors = inject(IExceptionHandlerFactory).create(GoddessWheelExceptionHandler);
  /** It is kept after a failure, also when the wheel is closed, so that the server books a second try only once. */
  private spinId: string | undefined;

  get isFeatureEnabled() {
    return this.skinResolver.isGoddessWheelAvailable();
  }
  async getReadyAtAsync(token: CancellationToken) {
    const { timeToNextSpin } = await this.wheelDataProvider.getStatusAsync(token);
    return timeToNextSpin > 0 ? new Date(Date.now() + timeToNextSpin) : undefined;
  }
  async openAsync(token: CancellationToken) {
    try {
      const { GoddessWheelScreenController } = await import('./GoddessWheelScreenController');
      const order = { source: BlockingActionSource.UserClick, overlay: true, token };
      await this.popups.openAsync(order, GoddessWheelScreenController, () => this.spinAsync());
    } catch (error) {
      if (isCanceled(error)) throw error;
      await this.errors.handleExceptionWithErrorPopupAsync(error, 'Could not open the goddess wheel');
    }
    if (!this.spinId) return;
    // The answer to the spin was lost, and the player has left the wheel. The prize may have been booked.
    this.spinId = undefined;
    await guardAsync(this, 'Could not read the balance', () => this.balance.synchronizeUserBalanceAsync());
  }
  private async spinAsync() {
    this.spinId ??= newGuid();
    const result = await this.wheelDataProvider.snipAsync(this.spinId);
    this.spinId = undefined;
    return result;
  }
}
