import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { LuckyItemApi } from './LuckyItemApi';
import { LuckyItemDataProvider, LuckyItemLauncher } from './luckyItemServices';

export class LuckyItemModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LuckyItemApi).singleInstance();
    builder.registerType(LuckyItemDataProvider).singleInstance();
    builder.registerType(LuckyItemLauncher).singleInstance().autoActivate();
  }
}
