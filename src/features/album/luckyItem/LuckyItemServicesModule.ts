import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { LuckyItemApi } from './LuckyItemApi';
import { LuckyItemDataProvider, LuckyItemLauncher } from './luckyItemServices';

/** The part of the lucky item that must hear the server while no screen of the album is open. */
export class LuckyItemServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LuckyItemApi).singleInstance();
    builder.registerType(LuckyItemDataProvider).singleInstance();
    builder.registerType(LuckyItemLauncher).singleInstance().autoActivate();
  }
}
