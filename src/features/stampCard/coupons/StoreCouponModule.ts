import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IStoreCouponComponent } from '../../common/store/storeGuests';
import { StoreCouponsApi } from './StoreCouponsApi';
import {
  StoreCouponComponent,
  StoreCouponExceptionHandler,
  StoreCouponService,
  StoreCouponStatusProvider,
} from './storeCouponServices';

export class StoreCouponModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StoreCouponsApi).singleInstance();
    builder.registerType(StoreCouponService).singleInstance();
    builder.registerType(StoreCouponStatusProvider).singleInstance();
    builder.registerType(StoreCouponExceptionHandler).externallyOwned();
    builder.registerType(StoreCouponComponent).as(IStoreCouponComponent).externallyOwned();
  }
}
