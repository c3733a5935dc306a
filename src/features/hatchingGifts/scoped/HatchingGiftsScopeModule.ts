import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { HatchingGiftsTooltip } from './HatchingGiftsTooltip';

export class HatchingGiftsScopeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(HatchingGiftsTooltip).instancePerLifetimeScope();
  }
}
