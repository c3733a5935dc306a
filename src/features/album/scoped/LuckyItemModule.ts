import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { LuckyItemAssetsProvider } from '../luckyItem/LuckyItemAssetsProvider';

export class LuckyItemModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LuckyItemAssetsProvider).singleInstance();
  }
}
