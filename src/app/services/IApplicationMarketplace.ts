import { service } from '#core/di/service';

/** The store that the application came from. */
export interface IApplicationMarketplace {
  readonly isUpdateAvailable: boolean;
  readonly isVersionCanCheckOnStore: boolean;
  openRatePage(): void;
  openUpdatePage(): void;
  openRateDialog(): void;
}
export const IApplicationMarketplace = service<IApplicationMarketplace>('IApplicationMarketplace');
