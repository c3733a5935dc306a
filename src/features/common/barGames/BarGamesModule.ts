import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BarAccumulationBetChangingManager } from './BarAccumulationBetChangingManager';
import { BarAccumulationService } from './BarAccumulationService';
import { BarGamePanels } from './BarGamePanels';
import { BoardGameTriggersService } from './BoardGameTriggersService';
import { ExtraCurrencyPaymentPageProvider } from './extraPicks/ExtraCurrencyPaymentPageProvider';
import { ForceOpenGameProvider } from './ForceOpenGameProvider';

export class BarAccumulationModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BarAccumulationService).singleInstance();
    builder.registerType(BarAccumulationBetChangingManager).externallyOwned();
    builder.registerType(BarGamePanels).singleInstance();
    builder.registerType(ForceOpenGameProvider).singleInstance();
  }
}

export class BoardGameTriggersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BoardGameTriggersService).externallyOwned();
  }
}

export class XBlastExtraPicksModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ExtraCurrencyPaymentPageProvider).singleInstance().externallyOwned();
  }
}
