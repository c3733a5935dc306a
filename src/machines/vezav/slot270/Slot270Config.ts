import { enumTools } from '#core/records/enumTools';
import { int, json, list, record } from '#core/records/fields';
import { UserStatus } from '#framework/api/account/userInfo';
import * as kit from '../../kit';

export const watermarkIcons = [33, 34, 35, 36, 37];
export const substituteIcons = [43, 44, 45, 46, 47];
/** The id of the progressive state that the watermarks fill. */
export const PROGRESS_ID = 1;
export const BOOK_FEATURE = 'BOOK';
export const cardsOnPage = 5;

export class Slot270WaterItem extends kit.WatermarkItem {}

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

/** The page that the scatters have opened. */
export interface BookPage {
  readonly pageId: number;
  readonly pageCount: number;
  /** The cards that the player may still open now. */
  readonly picks: number;
  readonly cards: readonly BookCardData[];
}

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
  progressiveStates = list(kit.ProgressiveState);
  userStatus = record(UserStatus);
}

export interface IBookModeIdConfig {
  /** Free spins in one of these modes are the prize of a completed page. */
  readonly bookSuperFreeSpinsModeIdsList: readonly number[];
}
export class BookModeIdConfig implements IBookModeIdConfig {
  bookSuperFreeSpinsModeIdsList = list(Number, []);
}

export class FakeFreeSpinReelsItem {
  progressiveId = int();
  reels = list(list.of(Number), []);
}
export class FakeFreeSpinReelsConfig {
  fakeFreeSpinReels = list(FakeFreeSpinReelsItem, []);

  getProgressiveById(id: number) {
    return this.fakeFreeSpinReels.find(({ progressiveId }) => progressiveId === id)!.reels;
  }
}

export class SwapConfig {
  /** From these progresses on the free spins have better reels. */
  swapThresholds = list(Number, [0]);
}

export class Slot270LandingIconsConfig implements kit.ILandingIconsConfig {
  landingIcons = (json() ?? { MultiplierIcons: watermarkIcons, SubstituteIcons: substituteIcons }) as kit.LandingIcons;
}

export class WatermarkIconsConfig {
  readonly watermarkIcons: readonly number[] = list(Number, watermarkIcons);
  isShowWatermarksOnSlotStart = true;
  maxWatermarkOnIconAmount = int(4);
}
