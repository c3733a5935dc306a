import { MINUTE } from '#core/dates';
import { inject } from '#core/di/inject';
import { BoostMessageType } from '#framework/enums/BoostMessageType';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { BoostMessagingListenersPriority, BoostMessagingProviderFactory } from '../common/boost/BoostMessagingListener';
import {
  BoostFeatureSettings,
  BoostFeatureStatus,
  BoostInfo,
  UserBoostersSettings,
  UserBoostState,
  UserBoostStatus,
} from '../common/boost/boostRecords';
import type { IBoostProvider } from '../common/boost/IBoostProvider';
import { PlayerState } from '../common/PlayerState';
import { type ActiveBoostDto, BoostApi, type BoostInfoResponse } from './BoostApi';

export class BoostProvider implements IBoostProvider {
  private readonly api = inject(BoostApi);
  private readonly features = inject(IFeaturesChecker);
  private readonly messaging = inject(BoostMessagingProviderFactory);
  private readonly settings = new PlayerState({
    read: (token) => this.api.getBoostInfoAsync(token),
    build: toSettings,
  });
  private subscription: Disposable | undefined;

  getBoostFeatureStatus() {
    if (!this.features.isEnabled(FeatureType.Boost)) return BoostFeatureStatus.Off;
    if (this.features.isEnabled(FeatureType.BoostMaintenanceMode)) return BoostFeatureStatus.Maintenance;
    return this.features.isEnabled(FeatureType.BoostSoftMode) ? BoostFeatureStatus.Soft : BoostFeatureStatus.On;
  }

  getUserBoostSettingsAsync() {
    this.subscription ??= this.messaging
      .getMessagingListener()
      .addSubscription(
        BoostMessageType.BoostHistory,
        () => this.settings.outdate(),
        BoostMessagingListenersPriority.Provider,
      );
    const active = this.settings.current?.activeUserBoostSettings;
    if (active?.status === UserBoostStatus.Boosted && active.endDate.getTime() <= Date.now()) this.settings.outdate();
    return this.settings.getAsync();
  }

  getBoostInfoAsync() {
    this.settings.outdate();
    return this.getUserBoostSettingsAsync();
  }
}

function toSettings({ settings, offer, activeBoost }: BoostInfoResponse) {
  return new UserBoostersSettings(
    toState(activeBoost),
    new BoostFeatureSettings(
      settings.enabledLevel,
      settings.teaserLevel,
      settings.durationCapInMin * MINUTE,
      settings.rusDiffMultiplier,
    ),
    offer && new BoostInfo(offer.imageUrl, offer.durationInMin * MINUTE, offer.availableBoosters, offer.boostType),
  );
}

/** A boost that is over by the device's clock counts as none, or its countdown would ask the server without pause. */
function toState(active: ActiveBoostDto | undefined) {
  if (!active?.endDate || active.endDate.getTime() <= Date.now()) return UserBoostState.notBoosted;
  const { boostType, endDate, usedBoosters = new Map<string, number>() } = active;
  return Object.assign(new UserBoostState(UserBoostStatus.Boosted, boostType), { endDate, usedBoosters });
}
