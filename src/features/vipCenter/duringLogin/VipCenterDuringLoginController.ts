import type { IVipCenterDuringLoginController } from '#app/stages/IVipCenterDuringLoginController';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { COMPLETED_TASK, withCancellation } from '#core/tasks/tasks';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { IVipCenterFeatureChecker } from '../data/VipCenterFeatureChecker';
import { IVipCenterScrollItemHandler } from '../data/VipCenterScrollItemHandler';
import { VipCenterExceptionHandler } from '../VipCenterExceptionHandler';
import { VipCenterDuringLoginProgressEvent } from '../vipCenterMessages';
import { VipCenterOpenParams, VipCenterOpenSource, VipCenterOpenTab } from '../VipCenterOpenParams';
import { IVipCenterDuringLoginActionKeeper } from './VipCenterDuringLoginActionKeeper';

const { UserCenter_VipCenter } = BlockingActionCommandType;

/** Shows the news while the lobby loads. The screen stands above all stages, so that it outlives the login's. */
export class VipCenterDuringLoginController implements IVipCenterDuringLoginController {
  hasErrors = false;
  private readonly featureChecker = inject(IVipCenterFeatureChecker);
  private readonly news = inject(IVipCenterScrollItemHandler);
  private readonly controllers = inject(IControllerFactory);
  private readonly events = inject(IEventAggregator);
  private readonly errors = inject(VipCenterExceptionHandler);
  private readonly keeper = inject(IVipCenterDuringLoginActionKeeper);
  private readonly popups = inject(IPopupQueue);
  private readonly queue = inject(BlockingActionQueue);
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
      // Nobody has asked for them, so nobody has to hear that there are none.
      if (!this.news.contentItems.length) return screen.dispose();
      using _ = token.register(() => screen.dispose());
      const readAsync = async () => {
        screen.start();
        this.setLoadingProgress(this.progress);
        await screen.result;
      };
      // In a lobby that was ready before the screen, the player may have opened something else.
      if (this.progress === 1) {
        await this.popups.runAsync({ type: UserCenter_VipCenter, token }, readAsync);
      } else {
        using _others = this.queue.suspend();
        await readAsync();
      }
      screen.dispose();
    } catch (error) {
      if (isCanceled(error)) return;
      this.hasErrors = true;
      this.errors.handleExceptionOutsideFeature(error);
    }
  }
}
