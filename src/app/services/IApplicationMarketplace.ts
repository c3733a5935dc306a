import { service } from '#core/di/service';

/** The store that the application came from. */
export interface IApplicationMarketplace {
  /** Whether the game can be rated and updated there. */
  readonly hasPage: boolean;
  readonly isUpdateAvailable: boolean;
  readonly isVersionCanCheckOnStore: boolean;
  openRatePage(): void;
  openUpdatePage(): void;
  openRateDialog(): void;
}
export const IApplicationMarketplace = service<IApplicationMarketplace>('IApplicationMarketplace');
