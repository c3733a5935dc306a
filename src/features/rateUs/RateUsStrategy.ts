import { IPlatformUiFeatures } from '#app/ui/platform/IPlatformUiFeatures';
import { inject } from '#core/di/inject';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';

const storageKey = 'RateUsAnswered';

/** Decides whether the server's wish for a rating is followed. A player who has given an opinion is not asked again. */
export class RateUsStrategy {
  private readonly platform = inject(IPlatformUiFeatures);
  private readonly storage = inject(IVarnicaKeyValueStorage);

  get shouldAsk(): boolean {
    return (this.platform.isRateUsEnabled || this.platform.isRemoteRateUsEnabled) && !this.storage.contains(storageKey);
  }

  rememberAnswer() {
    this.storage.put(storageKey, true);
  }
}
export { RateUsStrategy as IRateUsStrategy };
