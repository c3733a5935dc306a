import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAlwaysWinMachine } from '../common/bottomPanel/carouselBonuses';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { AlwaysWinApi } from './AlwaysWinApi';
import { AlwaysWinLauncher } from './AlwaysWinLauncher';
import { AwmDataProvider } from './AwmDataProvider';

export class AlwaysWinModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AlwaysWinApi).singleInstance();
    builder.registerType(AwmDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(AlwaysWinLauncher).as(IAlwaysWinMachine).singleInstance();
  }
}
