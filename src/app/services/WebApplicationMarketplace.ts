import type { IApplicationMarketplace } from './IApplicationMarketplace';

/** A page has no store. */
export class WebApplicationMarketplace implements IApplicationMarketplace {
  readonly hasPage = false;
  readonly isUpdateAvailable = true;
  readonly isVersionCanCheckOnStore = false;

  openRatePage() {}
  openUpdatePage() {}
  openRateDialog() {}
}
