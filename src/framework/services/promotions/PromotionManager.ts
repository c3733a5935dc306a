import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { isCanceled } from '#core/tasks/CancellationToken';
import { IPromotionsApi, type PromotionIndicator } from '../../api/promotions/PromotionsApi';
import { type PromotionType, PromotionTypeTools } from '../../enums/PromotionType';
import { UserChangedEvent } from '../session/sessionEvents';

/** Has the promotions read from the server again. */
export class UpdatePromotionsEvent {}

/** The promotions of the casino that run for the player. Each ends by the clock, without a word from the server. */
export class PromotionManager {
  private readonly api = inject(IPromotionsApi);
  private readonly log = new Logger('PromotionManager');
  private readonly listening = listens(
    this,
    on(UpdatePromotionsEvent, () => this.refreshAsync()),
    on(UserChangedEvent, () => this.setPromotions([])),
  );
  /** They are indexed by `PromotionType`. */
  private promotions: ({ readonly data: number; readonly endsAt: number } | undefined)[] = [];
  private version = 0;

  isActive(type: PromotionType): boolean {
    const promotion = this.promotions[type];
    return !!promotion && promotion.endsAt > Date.now();
  }

  /** 0 for a promotion that does not run. */
  getPromotionData(type: PromotionType): number {
    return this.isActive(type) ? Math.trunc(this.promotions[type]!.data) : 0;
  }

  /** A moment of the clock; 0 for a promotion that does not run. */
  getEndTime(type: PromotionType): number {
    return this.isActive(type) ? this.promotions[type]!.endsAt : 0;
  }

  setPromotions(indicators: readonly PromotionIndicator[]) {
    this.version++;
    this.promotions = [];
    for (const { type: name, data, timeToEnd } of indicators) {
      const type = PromotionTypeTools.tryParse(name ?? '');
      if (type !== undefined) this.promotions[type] = { data, endsAt: Date.now() + timeToEnd };
    }
  }

  /** When the server does not answer, those that are held stay. */
  async refreshAsync() {
    const version = ++this.version;
    try {
      const indicators = await this.api.getPromotions();
      if (version === this.version) this.setPromotions(indicators); // a late answer must not undo a newer one
    } catch (error) {
      if (!isCanceled(error)) this.log.warn('Could not read the promotions', error);
    }
  }
}
export { PromotionManager as IPromotionManager };
