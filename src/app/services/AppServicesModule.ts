import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { WeavepassBonusApi } from '#framework/api/weavepass/WeavepassBonusApi';
import { IUserAgentProvider } from '#net/http/IUserAgentProvider';
import { IDeepLinkController } from '../lobby/hosted/lobbyFlows';
import { ClipboardManager } from './ClipboardManager';
import { DeepLinkController } from './deepLinks/DeepLinkController';
import { DeepLinkHandler } from './deepLinks/DeepLinkHandler';
import { IDeepLinkHandler } from './deepLinks/IDeepLinkHandler';
import { DeviceGuidProvider, IDeviceGuidProvider } from './DeviceGuidProvider';
import { ResourceLoadFailedReporter } from './diagnostics/ResourceLoadFailedReporter';
import { MobileShareCommunicator, SafeInsetsProvider, WebUserAgentProvider } from './hostServices';
import { ISoundManager } from './ISoundManager';
import { LazyAssetsFolderConfig } from './LazyAssetsFolderConfig';
import { LifecycleManager } from './LifecycleManager';
import { SocialFriendsFacade } from './SocialFriendsFacade';
import { SoundManager } from './SoundManager';
import { UserProfileDataProvider } from './UserProfileDataProvider';
import { WeavepassBonusAmountProvider } from './WeavepassBonusAmountProvider';

/** The small services that adapt the client to its host. */
export class AppServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LifecycleManager).singleInstance();
    builder.registerType(SoundManager).as(ISoundManager).singleInstance().autoActivate();
    builder.registerType(ClipboardManager).singleInstance();
    builder.registerType(DeviceGuidProvider).as(IDeviceGuidProvider).singleInstance();
    builder.registerType(DeepLinkHandler).as(IDeepLinkHandler).singleInstance();
    builder.registerType(DeepLinkController).as(IDeepLinkController).singleInstance().autoActivate();
    builder.registerType(SocialFriendsFacade).singleInstance();
    builder.registerType(UserProfileDataProvider).singleInstance().autoActivate();
    builder.registerType(SafeInsetsProvider).singleInstance();
    builder.registerType(MobileShareCommunicator).singleInstance();
    builder.registerType(WebUserAgentProvider).as(IUserAgentProvider).singleInstance();
    builder.registerType(LazyAssetsFolderConfig).singleInstance().autoActivate();
    builder.registerType(WeavepassBonusApi).singleInstance();
    builder.registerType(WeavepassBonusAmountProvider).singleInstance();
    builder.registerType(ResourceLoadFailedReporter).singleInstance().autoActivate();
  }
}
