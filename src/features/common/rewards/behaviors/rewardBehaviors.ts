import type { IViewContext } from '#app/ui/showing/IViewContext';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { CartavelBombSkuData, SkipMissionCardSkuData } from '#framework/api/rewards/skuData';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { SkuId } from '#framework/enums/SkuId';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { UpdatePromotionsEvent } from '#framework/services/promotions/PromotionManager';
import type { IRewardBehaviorController } from './IRewardExternalController';
import {
  AddSkipMissionCards,
  CartavelStrikeUpdateAmountOfBombEvent,
  IInfinityChallengeRewardManager,
} from './rewardMessages';

export abstract class RewardBehaviorBase implements IRewardBehaviorController {
  protected abstract readonly skuIds: readonly SkuId[];
  protected readonly events = inject(IEventAggregator);

  isCompatible(skuId: SkuId) {
    return this.skuIds.includes(skuId);
  }

  abstract proceedReward(skuId: SkuId, skuRewards: SkuRewards, context?: IViewContext): Promise<unknown>;
}

export class CartavelBombRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.CartavelBomb];

  async proceedReward(skuId: SkuId, skuRewards: SkuRewards) {
    const amount = skuRewards.getRewardByType(CartavelBombSkuData, skuId)?.amount ?? 0;
    this.events.sendMessage(new CartavelStrikeUpdateAmountOfBombEvent(Math.trunc(amount)));
  }
}

export class ExpressBonusRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [
    SkuId.ExpressBonusMultiplier,
    SkuId.ExpressTurboBonusMultiplier,
    SkuId.DoubleCoinsGift,
    SkuId.DoubleCoinsGiftMultiplier,
  ];
  private readonly scope = inject(ILifetimeScope);

  async proceedReward() {
    await this.scope.resolveOptional(IInfinityChallengeRewardManager)?.updateAllRewardsAsync(true);
  }
}

export class MegaBonusRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.MegaBonus];
  private readonly bonuses = inject.lazy(IBonusService);

  proceedReward() {
    return this.bonuses().getUserBonusesAsync();
  }
}

export class SkipMissionCardRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.SkipMissionCard];

  async proceedReward(skuId: SkuId, skuRewards: SkuRewards) {
    const count = skuRewards.getRewardByType(SkipMissionCardSkuData, skuId)?.skipAmount ?? 0;
    if (count > 0) this.events.sendMessage(new AddSkipMissionCards(count));
  }
}

export class XpMultiplierRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.XpMultiplier];

  async proceedReward() {
    this.events.sendMessage(new UpdatePromotionsEvent());
  }
}
