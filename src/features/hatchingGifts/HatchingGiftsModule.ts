import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { ICarouselActivationUnit } from '../common/bottomPanel/carouselUnits';
import { HatchingGiftsApi } from './HatchingGiftsApi';
import { HatchingGiftsCarouselActivationUnit } from './HatchingGiftsCarouselActivationUnit';
import {
  HatchingGiftsAssetsChecker,
  HatchingGiftsDynamicAssetsInfo,
  HatchingGiftsLifetimeScopeProvider,
  HatchingGiftsReadyController,
} from './hatchingGiftsServices';

export class HatchingGiftsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(HatchingGiftsApi).singleInstance();
    builder.registerType(HatchingGiftsAssetsChecker).asSelf().keyed(IAssetsChecker, 'HatchingGifts');
    builder.registerType(HatchingGiftsDynamicAssetsInfo).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(HatchingGiftsReadyController).singleInstance();
    builder.registerType(HatchingGiftsCarouselActivationUnit).as(ICarouselActivationUnit);
    builder.registerType(HatchingGiftsLifetimeScopeProvider).singleInstance();
  }
}
