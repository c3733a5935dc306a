import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { TransportsSettings } from '../transport/transportSettings';

/** The session side of the realtime client. */
export interface ICorewellAuthService {
  readonly transportsSettings: TransportsSettings;
  /** Gives the endpoint to use next. */
  prolongSession(endpoint: string, token?: CancellationToken): Promise<string>;
}
