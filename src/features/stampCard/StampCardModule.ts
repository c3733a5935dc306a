import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IStampCardBenefitProvider } from '../common/personalOffers/offerSources';
import { IStampCardService } from '../common/stampCard/IStampCardService';
import { IStampCardViews } from '../common/stampCard/IStampCardViews';
import { StampCardBenefitProvider } from './StampCardBenefitProvider';
import { StampCardService, StampCardVideoUrlProvider } from './StampCardService';
import { StampCardStorage, StampCardViews } from './StampCardViews';

export class StampCardModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StampCardService).as(IStampCardService).singleInstance();
    builder.registerType(StampCardVideoUrlProvider);
    builder.registerType(StampCardBenefitProvider).as(IStampCardBenefitProvider).singleInstance();
    builder.registerType(StampCardStorage).singleInstance();
    builder.registerType(StampCardViews).as(IStampCardViews).singleInstance();
  }
}
