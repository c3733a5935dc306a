import { IBalanceRefillProcessorFactory } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BalanceRefillBuyCoinsPpOptionSelectionStrategy } from './BalanceRefillBuyCoinsPpOptionSelectionStrategy';
import { BalanceRefillProcessorFactory } from './BalanceRefillProcessor';
import { QuickBalanceRefillLogger } from './QuickBalanceRefillLogger';

export class QuickBalanceRefillModule extends Module {
  load(builder: ContainerBuilder) {
    builder
      .registerType(BalanceRefillProcessorFactory)
      .as(IBalanceRefillProcessorFactory)
      .singleInstance()
      .externallyOwned();
    builder.registerType(QuickBalanceRefillLogger);
    builder.registerType(BalanceRefillBuyCoinsPpOptionSelectionStrategy);
  }
}
