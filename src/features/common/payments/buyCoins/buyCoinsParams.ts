import { BuyShowingType } from '#framework/enums/BuyShowingType';
import type { TransactionSource } from '#framework/enums/TransactionSource';

export class BuyCoinsParams {
  constructor(
    readonly funnelId: string,
    readonly source: TransactionSource,
    readonly showingType = BuyShowingType.Popup,
  ) {}
}
