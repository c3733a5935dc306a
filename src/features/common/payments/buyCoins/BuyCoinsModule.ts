import { ICoinStore } from '#app/topPanel/topPanelFeatures';
import { IXpMultiplierStore } from '#app/topPanel/xpBar/IXpMultiplierStore';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BuyCoinsLauncher } from './BuyCoinsLauncher';

export class BuyCoinsModule extends Module {
  load(builder: ContainerBuilder) {
    // A feature that registers another `ICoinStore` wins, in whatever order the modules load.
    builder
      .registerType(BuyCoinsLauncher)
      .asSelf()
      .as(ICoinStore)
      .as(IXpMultiplierStore)
      .singleInstance()
      .preserveExistingDefaults();
  }
}
