import { IEventAggregator } from '#core/bus/IEventAggregator';
import { DAY, SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { delay, runAndForget } from '#core/tasks/tasks';
import { CoinsPromotionMultiplier } from '../../common/bottomPanel/userCenter';
import type { CouponMultiplier, CouponMultiplierName } from '../CouponMultiplier';
import { CouponsApi } from './inboxApis';

export class CouponMultiplierEvent {
  constructor(readonly multiplier: CouponMultiplier) {}
}

/** Holds the multipliers that coupons have started, and tells when one begins or ends. Their durations are seconds. */
export class CouponMultipliersManager {
  private readonly api = inject(CouponsApi);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly active = new Map<CouponMultiplierName, CouponMultiplier>();
  private timers = new CancellationTokenSource();

  async updateAsync() {
    this.clearAllTimers();
    const { token } = this.timers;
    for (const multiplier of await this.api.getMultipliersAsync(token)) {
      if (multiplier.duration > 0) runAndForget(this.runAsync(multiplier, token), this, 'A multiplier failed');
    }
  }

  isMultiplierActive(name: CouponMultiplierName) {
    return this.active.has(name);
  }

  getMultiplierValue(name: CouponMultiplierName): number {
    return this.active.get(name)?.value ?? CoinsPromotionMultiplier.Double;
  }

  clearAllTimers() {
    this.timers.cancel();
    this.timers = new CancellationTokenSource();
    this.active.clear();
  }

  private async runAsync(multiplier: CouponMultiplier, token: CancellationToken) {
    this.active.set(multiplier.name, multiplier);
    this.eventAggregator.sendMessage(new CouponMultiplierEvent(multiplier));
    await delay(Math.min(multiplier.duration * SECOND, 20 * DAY), token);
    this.active.delete(multiplier.name);
    this.eventAggregator.sendMessage(new CouponMultiplierEvent(multiplier));
  }
}
export { CouponMultipliersManager as ICouponMultipliersManager };
