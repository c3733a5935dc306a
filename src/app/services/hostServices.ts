import { inject } from '#core/di/inject';
import { ExternalApi, type HostInsets } from '#core/host/ExternalApi';
import { ExternalApiBase } from '#core/host/ExternalApiBase';
import { Logger } from '#core/logging/Logger';
import { UriResolver } from '#framework/api/pipeline/UriResolver';
import { UserAgentProvider } from '#net/http/IUserAgentProvider';

export class SafeInsets implements HostInsets {
  constructor(
    readonly left = 0,
    readonly top = 0,
    readonly right = 0,
    readonly bottom = 0,
  ) {}
}

/** The edges of a phone's screen that a notch or a round corner takes. */
export class SafeInsetsProvider {
  readonly cutoutForEmulator = false;
  private readonly host = inject(ExternalApi);

  get isDisplayCutOutOnSides(): boolean {
    const { left, right } = this.getSafeInsets();
    return left > 0 || right > 0;
  }

  getSafeInsets(): SafeInsets {
    return (this.host.isMobile() && this.host.getSafeInsets()) || new SafeInsets();
  }
}
export { SafeInsetsProvider as ISafeInsetsProvider };

export class MobileShareCommunicator {
  readonly canShare = true;
  private readonly host = inject(ExternalApi);
  private readonly log = new Logger('MobileShareCommunicator');

  async shareAsync(data: { readonly subject: string; readonly text: string }): Promise<boolean> {
    try {
      this.host.share(data.subject, data.text);
      return true;
    } catch (error) {
      this.log.error('Sharing data was not successful.', error);
      return false;
    }
  }
}

export class WebUserAgentProvider extends UserAgentProvider {
  protected async getUserAgentInternalAsync() {
    return ExternalApiBase.instance.getAppAgent();
  }
}

export class WebUriResolver extends UriResolver {}
