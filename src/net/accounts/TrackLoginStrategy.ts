import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IAuthenticationContextProvider } from './IAuthenticationContextProvider';
import { LoginTrackingService } from './LoginService';

export class TrackLoginStrategy {
  private readonly contextProvider = inject(IAuthenticationContextProvider);
  private readonly service = inject(LoginTrackingService);

  async trackLogin(token?: CancellationToken) {
    await this.service.trackLoginAsync(await this.contextProvider.getTrackLoginRequestBody(), token);
  }
}
export { TrackLoginStrategy as ITrackLoginStrategy };
