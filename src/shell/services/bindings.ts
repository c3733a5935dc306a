import { LoadingFunnelIdProvider } from '#app/login/LoadingFunnelIdProvider';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { Class } from '#core/di/service';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { StorageModule } from '#core/storage/StorageModule';
import { VarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';
import { VersionUpdateStatus } from '#framework/services/VersionUpdateStatus';
import { applicationVersion } from '../buildSettings';
import { AppleConnectController } from './AppleConnectController';
import { ClientTypeService, ClientTypeServiceAndroidGoogleplay, LoginTypeInfo } from './ClientTypeService';
import { DeviceFileSystem } from './DeviceFileSystem';
import { DeviceInfo, DeviceInfoAndroid, UserServicePlatformInfo, UserServicePlatformInfoAndroid } from './DeviceInfo';
import {
  PushNotificationsService,
  PushNotificationsServiceGooglePlay,
  ScreenSize,
  SharingContentService,
} from './deviceWrappers';
import { DynamicConfigProvider } from './DynamicConfigProvider';
import { EnvironmentsService } from './EnvironmentsService';
import { ExposedAPI } from './ExposedAPI';
import { GameTimeCalculator } from './GameTimeCalculator';
import { IdService } from './IdService';
import { LocalNotificationMessageIndexProvider } from './LocalNotificationMessageIndexProvider';
import { NativeDynamicConfig, SettingsPopupConfiguration } from './NativeDynamicConfig';
import { Logger, NativeLogger } from './NativeLogger';
import { ScriptLoader } from './ScriptLoader';
import { SegmentationClientController } from './SegmentationClientController';
import { Settings } from './Settings';
import {
  SharedPreferencesAsyncFactory,
  SharedPreferencesCache,
  SharedPreferencesCacheAndroid,
  SharedPreferencesSyncFactory,
} from './sharedPreferences';
import { SimpleStorage, SimpleStorageAndroid } from './SimpleStorage';

const boundAsThemselves: readonly Class<object, []>[] = [
  AppleConnectController,
  DeviceFileSystem,
  DynamicConfigProvider,
  EnvironmentsService,
  ExposedAPI,
  GameTimeCalculator,
  IdService,
  LoadingFunnelIdProvider,
  LocalNotificationMessageIndexProvider,
  LoginTypeInfo,
  NativeDynamicConfig,
  ScreenSize,
  ScriptLoader,
  SegmentationClientController,
  Settings,
  SettingsPopupConfiguration,
  SharedPreferencesAsyncFactory,
  SharedPreferencesSyncFactory,
  SharingContentService,
  VarnicaKeyValueStorage,
];

/** What the builds for all Android stores share. */
export function bindAndroidCommon(builder: ContainerBuilder) {
  builder.registerModule(new StorageModule());
  for (const type of boundAsThemselves) builder.registerType(type).singleInstance();
  builder.registerType(NativeLogger).as(Logger).singleInstance();
  builder.registerType(SharedPreferencesCacheAndroid).as(SharedPreferencesCache).singleInstance();
  builder.registerType(SimpleStorageAndroid).as(SimpleStorage).singleInstance();
  builder
    .register(
      VersionUpdateStatus,
      (scope) => new VersionUpdateStatus(scope.resolve(IConsistentKeyValueStorage), applicationVersion),
    )
    .singleInstance()
    .autoActivate(); // before the client stores the new version
}

export function bindAndroidGooglePlay(builder: ContainerBuilder) {
  bindAndroidCommon(builder);
  builder.registerType(DeviceInfoAndroid).as(DeviceInfo).singleInstance();
  builder.registerType(ClientTypeServiceAndroidGoogleplay).as(ClientTypeService).singleInstance();
  builder.registerType(PushNotificationsServiceGooglePlay).as(PushNotificationsService).singleInstance();
  builder.registerType(UserServicePlatformInfoAndroid).as(UserServicePlatformInfo).singleInstance();
}
