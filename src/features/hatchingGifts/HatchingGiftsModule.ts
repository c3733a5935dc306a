import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { HatchingGiftsApi } from './HatchingGiftsApi';
import {
  HatchingGiftsAssetsChecker,
  HatchingGiftsDynamicAssetsInfo,
  HatchingGiftsLifetimeScopeProvider,
} from './hatchingGiftsServices';

export class HatchingGiftsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(HatchingGiftsApi).singleInstance();
    builder.registerType(HatchingGiftsAssetsChecker).asSelf().keyed(IAssetsChecker, 'HatchingGifts');
    builder.registerType(HatchingGiftsDynamicAssetsInfo).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(HatchingGiftsLifetimeScopeProvider).singleInstance();
  }
}
