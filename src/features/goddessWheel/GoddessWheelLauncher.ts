import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { IBoostWheel } from '../common/bottomPanel/carouselBonuses';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { UnseenTurn } from '../common/turns/UnseenTurn';
import { IWheelDataProvider } from './GoddessWheelDataProvider';
import { GoddessWheelExceptionHandler } from './GoddessWheelExceptionHandler';
import { GoddessWheelSkinResolver } from './GoddessWheelSkinResolver';

/** Tells the carousel when the wheel can be spun, and opens it. */
export class GoddessWheelLauncher implements IBoostWheel {
  private readonly skinResolver = inject(GoddessWheelSkinResolver);
  private readonly wheelDataProvider = inject(IWheelDataProvider);
  private readonly popups = inject(IPopupQueue);
  private readonly errors = inject(IExceptionHandlerFactory).create(GoddessWheelExceptionHandler);
  private readonly reader = inject(IRewardsReader);
  private readonly spins = new UnseenTurn('GoddessWheel', {
    send: async (id: string) => {
      const result = await this.wheelDataProvider.snipAsync(id);
      return { result, rewards: await this.reader.getSkuRewardsFromBenefitsAsync(result.rewards) };
    },
    rewardsOf: ({ rewards }) => rewards,
    title: 'From your last spin',
  });

  get isFeatureEnabled() {
    return this.skinResolver.isGoddessWheelAvailable();
  }

  async getReadyAtAsync(token: CancellationToken) {
    const { timeToNextSpin } = await this.spins.readAsync(() => this.wheelDataProvider.getStatusAsync(token));
    return timeToNextSpin > 0 ? new Date(Date.now() + timeToNextSpin) : undefined;
  }

  async openAsync(token: CancellationToken) {
    try {
      const { GoddessWheelScreenController } = await import('./GoddessWheelScreenController');
      const order = { source: BlockingActionSource.UserClick, overlay: true, token };
      await this.popups.openAsync(order, GoddessWheelScreenController, this.spins);
    } catch (error) {
      if (isCanceled(error)) throw error;
      await this.errors.handleExceptionWithErrorPopupAsync(error, 'Could not open the goddess wheel');
    }
  }
}
