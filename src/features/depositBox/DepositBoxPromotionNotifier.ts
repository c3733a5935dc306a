import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { DepositBoxPromotionState } from '#framework/enums/DepositBoxPromotionState';
import { PromotionMultiplierInfo } from '#machines/framework/core/support/lobbyRecords';

export class DepositBoxPromotionUpdatedMessage {
  constructor(readonly info: PromotionMultiplierInfo<DepositBoxPromotionState>) {}
}

export interface DepositBoxPromotionValues {
  readonly promotionMultiplier: number;
  readonly promotionDoubleSeed: number;
  readonly promotionVaultSale: number;
}

export class DepositBoxPromotionNotifier {
  private readonly events = inject(IEventAggregator);

  onSwitchPromoState({ promotionMultiplier, promotionDoubleSeed, promotionVaultSale }: DepositBoxPromotionValues) {
    const states: DepositBoxPromotionState[] = [];
    if (promotionMultiplier > 0) states.push(DepositBoxPromotionState.MoreCoins);
    if (promotionDoubleSeed > 0) states.push(DepositBoxPromotionState.DoubleSeed);
    if (promotionVaultSale > 0) states.push(DepositBoxPromotionState.VaultSale);
    // Without the rounding, 0.29 would give 28.999999999999996.
    const percent = Math.round(promotionMultiplier * 1e8) / 1e6;
    this.events.sendMessage(
      new DepositBoxPromotionUpdatedMessage(PromotionMultiplierInfo.create(states, percent, promotionDoubleSeed)),
    );
  }
}
