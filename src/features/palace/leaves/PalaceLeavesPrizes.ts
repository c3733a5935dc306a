import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { WheelSkuData } from '#framework/api/rewards/skuData';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { SkuId } from '#framework/enums/SkuId';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { PalaceWheelLauncher } from '../wheel/PalaceWheelLauncher';

/** Shows what the leaves have brought: the prizes of milestones, and the wheel of a full bar. Make it with `new` in a field. */
export class PalaceLeavesPrizes {
  private readonly presenter = inject(IRewardsPresenter);
  private readonly wheels = inject(PalaceWheelLauncher);
  private readonly waiting: SkuRewards[] = [];
  private isShowing = false;

  constructor(private readonly token: CancellationToken) {}

  add(rewards: SkuRewards) {
    this.waiting.push(rewards);
  }
  /** One after the other; what comes meanwhile joins them. */
  async showAsync(context: IViewContext) {
    if (this.isShowing) return;
    this.isShowing = true;
    try {
      for (let rewards = this.waiting.shift(); rewards; rewards = this.waiting.shift())
        await this.showPrizeAsync(rewards, context);
    } finally {
      this.isShowing = false;
    }
  }

  private async showPrizeAsync(rewards: SkuRewards, context: IViewContext) {
    const { token } = this;
    const wheel = rewards.getRewardByType(WheelSkuData, SkuId.Wheel);
    const goods = rewards.shallowCopy();
    goods.detach([SkuId.Wheel]);
    await guardAsync(this, 'Could not show the prize of the leaves', () =>
      this.presenter.showAsync(goods, { title: 'Leaves bring luck!', context, token, isBooked: true }),
    );
    if (wheel)
      await guardAsync(this, 'Could not open the wheel of the palace', () =>
        this.wheels.openAsync(wheel.wheelConfigId, context, token),
      );
  }
}
