import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import {
  ApplicationErrorsEventStreamBase,
  ApplicationErrorsEventType,
} from '#framework/services/eventstream/reporters/ApplicationErrorsEventStreamBase';
import type { IApplicationMarketplace } from './IApplicationMarketplace';
import { WebApplicationMarketplace } from './WebApplicationMarketplace';

export class Win32FakeApplicationMarketplace extends WebApplicationMarketplace {}

export class RatePageErrorsEventStream extends ApplicationErrorsEventStreamBase {
  openRatePageError(message: string, exception?: unknown) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.OpenRatePageError, message, exception);
  }
}

/** One page of the store serves for rating and for updating. */
export class MobileApplicationMarketplace implements IApplicationMarketplace {
  readonly hasPage = true;
  readonly isUpdateAvailable = true;
  readonly isVersionCanCheckOnStore = false;
  private readonly host = inject(ExternalApi);
  private readonly errors = new RatePageErrorsEventStream();

  openRatePage() {
    try {
      this.host.openRatePage();
    } catch (error) {
      this.errors.openRatePageError('Failed to open rate page ', error);
    }
  }

  openUpdatePage() {
    this.openRatePage();
  }

  openRateDialog() {
    this.openRatePage();
  }
}

/** The host opens the page of its own store. */
export class TolvApplicationMarketplace extends MobileApplicationMarketplace {}
