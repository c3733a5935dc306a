import { ConfigConstants } from '#core/config/ConfigConstants';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';

/** How often a package that failed is tried again, and after how many milliseconds. */
export class RemoteAssetsAttemptSettings {
  private readonly config = inject(IDynamicConfig);
  readonly maxAttempts = Math.trunc(this.config.getValue(Number, ConfigConstants.REMOTE_ASSETS_MAX_ATTEMPTS));
  readonly attemptTimeOut = this.config.getValue(Number, ConfigConstants.REMOTE_ASSETS_ATTEMPT_TIME_OUT) * SECOND;
}
