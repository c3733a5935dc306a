import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { HighLimitRoomTooltipEligibilityProvider } from './HighLimitRoomTooltipEligibilityProvider';

export class HighLimitRoomModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(HighLimitRoomTooltipEligibilityProvider);
  }
}
