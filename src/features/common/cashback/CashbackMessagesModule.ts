import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { CashbackApi } from './CashbackApi';
import { CashbackMessageListener } from './CashbackMessageListener';

export class CashbackMessagesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CashbackApi).singleInstance();
    builder
      .registerType(CashbackMessageListener)
      .singleInstance()
      .autoActivate()
      .onActivated((listener) => listener.subscribe());
  }
}
