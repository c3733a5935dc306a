import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FriendService } from './FriendService';
import { CouponsApi, GiftsApi, PromocodesApi } from './inboxApis';

export class InboxServersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GiftsApi).singleInstance();
    builder.registerType(CouponsApi).singleInstance();
    builder.registerType(PromocodesApi).singleInstance();
    builder.registerType(FriendService).singleInstance();
  }
}
