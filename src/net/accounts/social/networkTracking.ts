import { inject } from '#core/di/inject';
import type { PageSdk } from './FacebookSdk';
import { FacebookSettings } from './FacebookSettings';

type LimitingSdk = PageSdk & Required<Pick<PageSdk, 'setDataProcessingOptions'>>;

/** Verifies that the network's script lets the client limit the use of the player's data. Old scripts do not. */
export class DefaultSocialNetworkTrackingVerifier {
  canLimitTracking(sdk: PageSdk): sdk is LimitingSdk {
    return !!sdk.setDataProcessingOptions;
  }
}

/** Tells the network's script what it may do with the player's data. */
export class DefaultSocialNetworkTrackingController {
  private readonly settings = inject(FacebookSettings);
  private readonly verifier = inject(DefaultSocialNetworkTrackingVerifier);
  private informed: PageSdk | undefined;

  /** Call it before each use of the script, which may have loaded only now. */
  limitTracking(sdk: PageSdk) {
    if (sdk === this.informed || !this.verifier.canLimitTracking(sdk)) return;
    const { options, country, state } = this.settings.dataProcessingOptions;
    sdk.setDataProcessingOptions(options, country, state);
    this.informed = sdk;
  }
}
