import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { GameSettingsApi } from '../api/gameSettings/GameSettingsApi';
import { InAppsApi } from '../api/inapp/InAppsApi';
import { INetworkStatusSink } from '../api/pipeline/INetworkStatusSink';
import { CountdownWrapper } from '../util/CountdownWrapper';
import { VersionChecker } from '../util/VersionChecker';
import { ApplicationEventsAggregator } from './ApplicationEventsAggregator';
import { BlockingActionsModule } from './blocking/BlockingActionsModule';
import { CheatServiceController } from './cheats/CheatServiceController';
import { CheatValueProvider } from './cheats/CheatValueProvider';
import { NetworkStatusMonitor } from './connection/NetworkStatusMonitor';
import { SessionValidationController } from './connection/SessionValidationController';
import { ContentFactoryRegistry } from './content/ContentFactoryRegistry';
import { DeviceScreen } from './device/DeviceScreen';
import { VarnicaDeviceInfo } from './device/VarnicaDeviceInfo';
import { EventReportersModule } from './eventstream/EventReportersModule';
import { InAppDataProvider } from './inapp/InAppDataProvider';
import { InAppStoreBannerDataProvider } from './inapp/InAppStoreBannerDataProvider';
import { EmptyNotificationsService } from './notifications/EmptyNotificationsService';
import { INotificationsService } from './notifications/INotificationsService';
import { INotificationsSettings } from './notifications/INotificationsSettings';
import { AppboyNotificationsSettings } from './notifications/NotificationsSettingsBase';
import { PlayerServicesLoader } from './PlayerServicesLoader';
import { GameSettings } from './settings/GameSettings';
import { CLOUD_STORAGE, IUserSettingProvider } from './settings/IUserSettingProvider';
import { PersistedUserSettings } from './settings/PersistedUserSettings';
import { UserSettingProvider } from './settings/UserSettingProvider';
import { UserSettings } from './settings/UserSettings';
import { UserSettingsApi } from './settings/UserSettingsApi';
import { VarnicaKeyValueStorage } from './settings/VarnicaKeyValueStorage';
import { MusicSwitcher } from './sound/MusicSwitcher';
import { FaceliftFeatureChecker } from './switches/FaceliftFeatureChecker';
import { SegmentationClientController } from './switches/SegmentationClientController';
import { ITutorialController } from './tutorials/ITutorialController';
import { TutorialController } from './tutorials/TutorialController';
import { TutorialsApi } from './tutorials/TutorialsApi';

/**
 * The small services that shell and features share. It stands on the core, the session, the API module, the frame
 * pulse, the device's key-value storage and an event stream. A platform registers its own device information and
 * notifications service after it.
 */
export class FrameworkServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new BlockingActionsModule()).registerModule(new EventReportersModule());
    this.registerSettings(builder);
    this.registerDevice(builder);

    builder.registerType(TutorialsApi).singleInstance();
    builder.registerType(TutorialController).as(ITutorialController).singleInstance();
    builder.registerType(InAppsApi).singleInstance();
    builder.registerType(InAppDataProvider).singleInstance();
    builder.registerType(InAppStoreBannerDataProvider).singleInstance();
    builder.registerType(PlayerServicesLoader).singleInstance();

    builder.registerType(ApplicationEventsAggregator).singleInstance();
    builder.registerType(CheatServiceController).singleInstance();
    builder.registerType(CheatValueProvider).singleInstance();
    builder.registerType(ContentFactoryRegistry).instancePerLifetimeScope();
    builder.registerType(CountdownWrapper).instancePerDependency().externallyOwned();
    builder.registerType(FaceliftFeatureChecker).singleInstance();
    builder.registerType(MusicSwitcher).singleInstance();
    builder.registerType(VersionChecker).singleInstance();
  }

  private registerSettings(builder: ContainerBuilder) {
    builder.registerType(VarnicaKeyValueStorage).singleInstance();
    builder.registerType(UserSettings).singleInstance();
    builder.registerType(PersistedUserSettings).singleInstance();
    builder.registerType(UserSettingsApi).singleInstance();
    builder
      .registerType(UserSettingProvider)
      .as(IUserSettingProvider)
      .keyed(IUserSettingProvider, CLOUD_STORAGE)
      .singleInstance();
    builder.registerType(GameSettingsApi).singleInstance();
    builder.registerType(GameSettings).singleInstance();
    builder.registerType(SegmentationClientController).singleInstance();
  }

  private registerDevice(builder: ContainerBuilder) {
    builder.registerType(VarnicaDeviceInfo).as(IVarnicaDeviceInfo).singleInstance();
    builder.registerType(DeviceScreen).singleInstance();
    builder.registerType(NetworkStatusMonitor).as(NetworkStatusMonitor).as(INetworkStatusSink).singleInstance();
    builder.registerType(SessionValidationController).asSelf().singleInstance().autoActivate();
    builder.registerType(AppboyNotificationsSettings).as(INotificationsSettings).singleInstance();
    builder.registerType(EmptyNotificationsService).as(INotificationsService).singleInstance();
  }
}
