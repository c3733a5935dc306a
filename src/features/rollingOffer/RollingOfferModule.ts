import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IRollingOfferInAppMessageActionHandler } from '../common/inApp/inAppServices';
import { RollingOffer3Launcher, RollingOfferAssetsChecker, RollingOfferGate } from './RollingOffer3Launcher';
import { RollingOfferApi } from './RollingOfferApi';

export class RollingOfferModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(RollingOfferApi).singleInstance();
    builder.registerType(RollingOfferAssetsChecker).singleInstance();
    builder.registerType(RollingOfferGate).singleInstance();
    builder
      .registerType(RollingOffer3Launcher)
      .as(IRollingOfferInAppMessageActionHandler)
      .singleInstance()
      .autoActivate();
  }
}
