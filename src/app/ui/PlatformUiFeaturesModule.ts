import { type ContainerBuilder, Module } from '../../core/di/ContainerBuilder';
import { ClientType } from '../../core/host/ClientType';
import { IVarnicaDeviceInfo } from '../../core/host/IVarnicaDeviceInfo';
import { PlatformType } from '../../core/host/PlatformType';
import { EmptyFacebookMessengerController, IFacebookMessengerController } from './IFacebookMessengerController';
import { IPlatformUiFeatures } from './IPlatformUiFeatures';
import { PlatformUiFeaturesBase, PlatformUiFeaturesVip, SecretStorePlatformUiFeatures } from './platformUiFeatures';

export class PlatformUiFeaturesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.register(IPlatformUiFeatures, (scope) => featuresOf(scope.resolve(IVarnicaDeviceInfo))).singleInstance();
    builder.registerType(EmptyFacebookMessengerController).as(IFacebookMessengerController).singleInstance();
  }
}

function featuresOf({ platformType, clientType }: IVarnicaDeviceInfo): IPlatformUiFeatures {
  // The secret store signs in as the VIP site does, so it is asked for first.
  if (platformType === PlatformType.SecretStore) return new SecretStorePlatformUiFeatures();
  const isVip =
    platformType === PlatformType.PWA || clientType === ClientType.VIP_FB || clientType === ClientType.VIP_WP;
  return isVip ? new PlatformUiFeaturesVip() : new PlatformUiFeaturesBase();
}
