import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ExternalApi } from '#core/host/ExternalApi';
import { redact } from '#core/logging/redact';
import type { ApiSessionInfo } from '#framework/api/pipeline/ApiSessionInfo';
import { CredentialType } from '#framework/enums/CredentialType';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';
import { LoadingFunnelIdProvider } from './LoadingFunnelIdProvider';

export interface ILoginTracker {
  trackNewSession(session: ApiSessionInfo, state: CredentialType): void;
}
export const ILoginTracker = service<ILoginTracker>('ILoginTracker');

/** Reports each new session, with what the platform knows of the way that the player came. */
abstract class LoginTrackerBase implements ILoginTracker {
  protected readonly host = inject(ExternalApi);
  private readonly eventStream = inject(IEventStream);
  private readonly funnel = inject(LoadingFunnelIdProvider);

  trackNewSession(_session: ApiSessionInfo, state: CredentialType) {
    this.eventStream.write(
      EventStreamEventFactory.newSession(this.funnel.getLoadingFunnelId(), CredentialType[state], this.getSource()),
    );
  }
  protected abstract getSource(): string;
}

export class WebLoginTracker extends LoginTrackerBase {
  protected getSource() {
    return redact(this.host.tryCall('getLink', [], ''));
  }
}
export class AndroidLoginTracker extends LoginTrackerBase {
  protected getSource() {
    return this.host.getInstallSource();
  }
}
export class IosLoginTracker extends LoginTrackerBase {
  protected getSource() {
    return 'appstore';
  }
}
