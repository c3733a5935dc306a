import { enumTools } from '#core/records/enumTools';
import { int, list, record } from '#core/records/fields';
import { UserStatus } from '#framework/api/account/userInfo';
import { ProgressiveState } from '../../../framework/core/answers/SpinResponse';
import type { WithFeatures } from '../../../framework/net/features/SpinResponseTools';

export const BOOK_FEATURE = 'BOOK';

export enum BookPrizeDetailsType {
  Coins,
  PickAgain,
  FreeSpins,
}
export const BookPrizeDetailsTypeTools = enumTools('BookPrizeDetailsType', BookPrizeDetailsType);

export class BookCardData {
  constructor(
    public cardId = 0,
    /** The printed `BookPrizeDetailsType`; empty for a closed card. */
    public cardType = '',
    public cardValue = 0,
  ) {}
}

/** The page on which the player opens cards. It follows what the player does there. */
export interface BookPage {
  readonly pageId: number;
  readonly pageCount: number;
  /** The cards that the player may still open now. */
  picks: number;
  cards: readonly BookCardData[];
}

/** Returns the page that an answer tells, or nothing. */
export const bookPagesOf = ({ features }: WithFeatures) =>
  features.filter(({ triggerType }) => triggerType === BOOK_FEATURE).flatMap(({ values }) => values as BookPage[]);

export class CurrencyBalance {
  balance = 0;
}

export class Slot270CollectItemsResponse {
  currencyBalance = list(CurrencyBalance);
  collectWin = 0;
  freeSpinsWin = false;
  freeSpins = int();
  /** The mode of the free spins that the card starts. */
  freeSpinModeId = int();
  freeSpinsMultiplier = int();
  averageBetId = int();
  picks = int();
  progressiveStates = list(ProgressiveState);
  userStatus = record(UserStatus);
}

export interface IBookModeIdConfig {
  /** Free spins in one of these modes are the prize of a completed page. */
  readonly bookSuperFreeSpinsModeIdsList: readonly number[];
}
export class BookModeIdConfig implements IBookModeIdConfig {
  bookSuperFreeSpinsModeIdsList = list(Number, []);
}
