import { IPersonalOffersFacade } from '#app/services/IPersonalOffersFacade';
import { IPersonalOffersAssetsProvider } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPersonalOfferWidgetManager } from '../common/sidebar/IPersonalOfferWidgetManager';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { DealButtonProvider } from './offerAssets';
import { MultipleOffersController, SingleOfferController } from './offersControllers';
import { IOfferTriggersController } from './OfferTriggersController';
import { PersonalOffersFacade } from './PersonalOffersFacade';
import {
  PersonalOffer1WidgetFactory,
  PersonalOffer2WidgetFactory,
  PersonalOffer3WidgetFactory,
  PersonalOfferWidgetManager,
} from './widget/PersonalOfferWidgetManager';

export class PersonalOffersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MultipleOffersController);
    builder.registerType(SingleOfferController);
    builder.registerType(IOfferTriggersController).singleInstance();
    builder.registerType(PersonalOffersFacade).asSelf().as(IPersonalOffersFacade).singleInstance().autoActivate();
    builder.registerType(DealButtonProvider).as(IPersonalOffersAssetsProvider);
    builder.registerType(PersonalOfferWidgetManager).as(IPersonalOfferWidgetManager).singleInstance();
    for (const factory of [PersonalOffer1WidgetFactory, PersonalOffer2WidgetFactory, PersonalOffer3WidgetFactory]) {
      builder.registerType(factory).as(IWidgetFactory);
    }
  }
}
