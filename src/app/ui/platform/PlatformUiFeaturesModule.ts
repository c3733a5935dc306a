import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ClientType } from '#core/host/ClientType';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { PlatformType } from '#core/host/PlatformType';
import { EmptyFacebookMessengerController, IFacebookMessengerController } from './IFacebookMessengerController';
import { IPlatformUiFeatures } from './IPlatformUiFeatures';
import { PlatformUiFeaturesBase, PlatformUiFeaturesVip, SecretStorePlatformUiFeatures } from './platformUiFeatures';

export class PlatformUiFeaturesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(IPlatformUiFeatures, (scope) => featuresOf(scope.resolve(IVarnicaDeviceInfo))).singleInstance();
    builder.registerType(EmptyFacebookMessengerController).as(IFacebookMessengerController).singleInstance();
  }
}

function featuresOf(device: IVarnicaDeviceInfo): IPlatformUiFeatures {
  if (isVipPlatform(device) || isVipPWAPlatform(device)) return new PlatformUiFeaturesVip();
  return isVipSecretStore(device) ? new SecretStorePlatformUiFeatures() : new PlatformUiFeaturesBase();
}

/** The secret store signs in as the VIP site does, but is a platform of its own. */
const isVipPlatform = (device: IVarnicaDeviceInfo) =>
  (device.clientType === ClientType.VIP_FB || device.clientType === ClientType.VIP_WP) && !isVipSecretStore(device);
const isVipPWAPlatform = ({ platformType }: IVarnicaDeviceInfo) => platformType === PlatformType.PWA;
const isVipSecretStore = ({ platformType }: IVarnicaDeviceInfo) => platformType === PlatformType.SecretStore;
