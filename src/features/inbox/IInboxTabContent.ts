import type { SkuUnitResult } from '#framework/api/bonus/userBonusRecords';
import type { IInboxEntity } from './IInboxEntity';

/** What the server has booked for a row. */
export interface InboxReward {
  readonly coins: number;
  /** All that a bonus held, the coins included. */
  readonly units?: readonly SkuUnitResult[];
}

/** What a row needs of the list that shows it. */
export interface IInboxTabContent {
  readonly inboxItemsList: readonly IInboxEntity[] | undefined;
  /** Draws the rows anew. */
  invalidateInboxItemsList(): void;
  /** Ends with the animation; the row then adds the coins to the balance. */
  showRewardAsync(row: IInboxEntity, reward: InboxReward): Promise<void>;
  /** Leads to what the row advertises: the store, a vault, the rules of a cashback. */
  openOfferAsync(row: IInboxEntity): Promise<void>;
}
