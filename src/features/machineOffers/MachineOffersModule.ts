import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IBaseGameSkuButtonPaymentController } from '#machines/framework/screen/stage/slotFeatures';
import { IBaseGameSkuWidgetFactory, IMachineFeaturesWidgetFactory } from '../common/personalOffers/offerSources';
import { ISkuDataProvider } from '../common/rewards/SkuDataProviderBase';
import { BaseGameSkuApi } from './BaseGameSkuApi';
import { BaseGameSkuButtonPaymentController } from './BaseGameSkuButtonPaymentController';
import { BaseGameSkuBenefitFactory, BaseGameSkuProvider } from './BaseGameSkuProvider';
import { MachineOfferWidgetFactory } from './MachineOfferWidgetFactory';
import { MachineSkuDataProvider } from './MachineSkuDataProvider';

export class MachineOffersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BaseGameSkuApi).singleInstance();
    builder.registerType(BaseGameSkuProvider).singleInstance();
    builder.registerType(BaseGameSkuBenefitFactory);
    builder.registerType(MachineSkuDataProvider).as(ISkuDataProvider).singleInstance();
    builder
      .registerType(MachineOfferWidgetFactory)
      .as(IBaseGameSkuWidgetFactory)
      .as(IMachineFeaturesWidgetFactory)
      .singleInstance();
    builder.registerType(BaseGameSkuButtonPaymentController).as(IBaseGameSkuButtonPaymentController);
  }
}
