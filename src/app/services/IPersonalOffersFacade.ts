import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { BuyActionSource } from '#framework/enums/BuyActionSource';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import type { TriggerType } from '#framework/enums/TriggerType';

/** What the lobby and the top panel read of an offer. */
export interface IPersonalOffer {
  readonly assetKey: string | undefined;
}

/** The one entry to the player's personal offers. */
export interface IPersonalOffersFacade {
  readonly hasActiveOffer: boolean;
  readonly activeOffer: IPersonalOffer | undefined;
  /** In the past while there is no offer. */
  readonly currentOfferExpirationTime: Date;
  readonly activeOfferChanged: Signal;
  readonly offersListUpdate: Signal;
  readonly offersUpdated: Signal;
  /** Moves on to the next offer when the active one has run out. */
  checkActiveOffer(): void;
  getActiveOfferAsync(): Promise<unknown>;
  updateOfferInfoAsync(trigger: TriggerType): Promise<void>;
  /** Ends when the offer is closed. */
  showActiveOfferAsync(
    trigger: TriggerType,
    buySource: BuyActionSource,
    transactionSource: TransactionSource,
    showsAll: boolean,
    actionSource: BlockingActionSource,
  ): Promise<void>;
}
// Unprovided: the feature of personal offers is still to come.
export const IPersonalOffersFacade = service<IPersonalOffersFacade>('IPersonalOffersFacade');
