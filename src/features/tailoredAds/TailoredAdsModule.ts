import { IPersonalAdsController } from '#app/topPanel/settings/IPersonalAdsController';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PersonalAdsController } from './PersonalAdsController';
import { TailoredAdsApi } from './TailoredAdsApi';
import { TailoredAdsService } from './TailoredAdsService';

export class TailoredAdsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TailoredAdsApi).singleInstance();
    builder.registerType(TailoredAdsService).singleInstance();
    builder.registerType(PersonalAdsController).as(IPersonalAdsController).singleInstance();
  }
}
