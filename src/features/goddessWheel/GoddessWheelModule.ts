import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IBoostWheel } from '../common/bottomPanel/carouselBonuses';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { GoddessWheelApi } from './GoddessWheelApi';
import { GoddessWheelDataProvider, IWheelDataProvider } from './GoddessWheelDataProvider';
import { GoddessWheelLauncher } from './GoddessWheelLauncher';
import { GoddessWheelSkinResolver } from './GoddessWheelSkinResolver';

export class GoddessWheelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GoddessWheelApi).singleInstance();
    builder.registerType(GoddessWheelDataProvider).as(IWheelDataProvider).singleInstance();
    builder.registerType(GoddessWheelSkinResolver).singleInstance();
    builder.registerType(GoddessWheelLauncher).as(IPlaysTurns).as(IBoostWheel).singleInstance();
  }
}
