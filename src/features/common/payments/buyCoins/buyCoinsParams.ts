import { service } from '#core/di/service';
import { type CancellationToken } from '#core/tasks/CancellationToken';
import { BuyShowingType } from '#framework/enums/BuyShowingType';
import { type TransactionSource } from '#framework/enums/TransactionSource';
import { type BuyCoinsPopupController } from './page/BuyCoinsPopupController';

export class BuyCoinsParams {
  constructor(
    readonly funnelId: string,
    readonly source: TransactionSource,
    readonly showingType = BuyShowingType.Popup,
  ) {}
}

/** The switch for the boost on the buy-coins page. Each page gets one of its own, and disposes it. */
export interface IBoostToggleController {
  initializeAsync(
    isEnabled: boolean,
    page: BuyCoinsPopupController,
    multiplier: number,
    priceDelta: number,
    token: CancellationToken,
  ): Promise<void>;
  dispose(): void;
}
// Unprovided: the boost is still to come.
export const IBoostToggleController = service<IBoostToggleController>('IBoostToggleController');
