import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ITabButtonFactory, tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { HighLimitRoomGate } from './HighLimitRoomGate';
import { HighLimitRoomTooltipEligibilityProvider } from './HighLimitRoomTooltipEligibilityProvider';

class HighLimitRoomTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.HighLimitRoom,
  HighLimitRoomGate,
  async () => (await import('./HighLimitRoomTabButtonController')).HighLimitRoomTabButtonController,
) {}

export class HighLimitRoomModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(HighLimitRoomTooltipEligibilityProvider);
    builder.registerType(HighLimitRoomGate).singleInstance();
    builder.registerType(HighLimitRoomTabButtonFactory).as(ITabButtonFactory);
  }
}
