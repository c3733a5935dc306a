import type { UiController } from '#app/ui/controllers/UiController';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';

// What the star store and the bingo board add to the album. Each is optional.

export class StarStoreBalance {
  constructor(
    readonly starBalanceOld = 0,
    readonly starBalanceNew = 0,
    readonly appliedMultipliers: ReadonlyMap<string, number> = new Map(),
  ) {}
}

export interface IStarStoreModelProvider {
  readonly starsBalanceChanged: Signal<[balance: StarStoreBalance]>;
  getStarStoreBalanceAsync(): Promise<StarStoreBalance>;
  /** The offers that can be bought now. */
  getAvailableItemsCount(): Promise<number>;
}
export const IStarStoreModelProvider = service<IStarStoreModelProvider>('IStarStoreModelProvider');

export interface BingoBoardDataModel {
  readonly nextBingoReward: number;
  readonly finalBingoReward: number;
}
export interface IBingoBoardDataProvider {
  getConfigAsync(token?: CancellationToken): Promise<BingoBoardDataModel>;
}
export const IBingoBoardDataProvider = service<IBingoBoardDataProvider>('IBingoBoardDataProvider');

/** A further page of the album, on a canvas of 820 by 400. The main page has a button for it while it is available. */
export interface IAlbumExtraPage {
  readonly isAvailable: boolean;
  /** The page tells the top panel of itself by bubbling its "shown" event. Completing with false leaves it. */
  loadPageAsync(): Promise<new () => UiController<boolean>>;
  loadInfoPopupAsync(): Promise<new (board?: any) => UiController<any>>;
}
export const IStarStorePage = service<IAlbumExtraPage>('IStarStorePage');
export const IBingoBoardPage = service<IAlbumExtraPage>('IBingoBoardPage');
