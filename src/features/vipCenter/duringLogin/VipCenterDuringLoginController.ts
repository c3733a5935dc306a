import type { IVipCenterDuringLoginController } from '#app/stages/IVipCenterDuringLoginController';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { COMPLETED_TASK, withCancellation } from '#core/tasks/tasks';
import { IVipCenterFeatureChecker } from '../data/VipCenterFeatureChecker';
import { VipCenterExceptionHandler } from '../VipCenterExceptionHandler';
import { VipCenterDuringLoginProgressEvent } from '../vipCenterMessages';
import { VipCenterOpenParams, VipCenterOpenSource, VipCenterOpenTab } from '../VipCenterOpenParams';
import { IVipCenterDuringLoginActionKeeper } from './VipCenterDuringLoginActionKeeper';

/** Shows the news while the lobby loads. The screen stands above all stages, so that it outlives the login's. */
export class VipCenterDuringLoginController implements IVipCenterDuringLoginController {
  hasErrors = false;
  private readonly featureChecker = inject(IVipCenterFeatureChecker);
  private readonly controllers = inject(IControllerFactory);
  private readonly events = inject(IEventAggregator);
  private readonly errors = inject(VipCenterExceptionHandler);
  private readonly keeper = inject(IVipCenterDuringLoginActionKeeper);
  private readonly ending = new CancellationTokenSource();
  private progress = 0;
  private readonly closed = this.isEnabled ? this.showAsync(this.ending.token) : COMPLETED_TASK;

  get isEnabled() {
    const { isNewsFeedEnabled, isNewsFeedAutoscrollingDuringLoginEnabled } = this.featureChecker;
    return isNewsFeedEnabled && isNewsFeedAutoscrollingDuringLoginEnabled;
  }
  setLoadingProgress(progress: number) {
    this.progress = progress;
    this.events.sendMessage(new VipCenterDuringLoginProgressEvent(progress));
  }
  waitForResultAsync(token?: CancellationToken) {
    return withCancellation(this.closed, token);
  }
  activateUserChoice() {
    this.keeper.activate();
  }
  dispose() {
    this.ending.cancel();
  }

  private async showAsync(token: CancellationToken) {
    try {
      const { VipCenterMainScreenController } = await import('../screen/VipCenterMainScreenController');
      const parameters = new VipCenterOpenParams(VipCenterOpenSource.DuringLogin, VipCenterOpenTab.NewsFeed);
      const screen = await this.controllers.createEx(VipCenterMainScreenController, parameters).buildAsync(token);
      using _ = token.register(() => screen.dispose());
      screen.start();
      // The lobby may have become ready before the screen did.
      this.setLoadingProgress(this.progress);
      await screen.result;
      screen.dispose();
    } catch (error) {
      if (isCanceled(error)) return;
      this.hasErrors = true;
      this.errors.handleExceptionOutsideFeature(error);
    }
  }
}
