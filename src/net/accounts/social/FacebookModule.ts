import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FacebookSdk } from './FacebookSdk';
import { FacebookSessionStorage } from './FacebookSessionStorage';
import { DynamicConfigFacebookSettings, FacebookSettings } from './FacebookSettings';
import { DefaultSocialNetworkTrackingController, DefaultSocialNetworkTrackingVerifier } from './networkTracking';
import { OpenGraphConfig } from './OpenGraphConfig';
import { SocialService } from './SocialService';
import { WrapperFacebook } from './WrapperFacebook';

/** The base of the modules of web page and phone, which register their own wrapper after it. */
export class FacebookModule extends Module {
  load(builder: ContainerBuilder) {
    builder
      .register(FacebookSettings, (scope) => new DynamicConfigFacebookSettings(scope.resolve(IDynamicConfig)))
      .singleInstance();
    builder.registerType(DefaultSocialNetworkTrackingVerifier).singleInstance();
    builder.registerType(DefaultSocialNetworkTrackingController).singleInstance();
    builder.registerType(OpenGraphConfig).singleInstance();
    builder.registerType(FacebookSdk).singleInstance();
    builder.registerType(FacebookSessionStorage).singleInstance();
    builder.registerType(WrapperFacebook).singleInstance();
    builder.registerType(SocialService).singleInstance();
  }
}
