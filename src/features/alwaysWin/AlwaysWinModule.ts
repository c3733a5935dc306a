import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAlwaysWinMachine } from '../common/bottomPanel/carouselBonuses';
import { AlwaysWinApi } from './AlwaysWinApi';
import { AlwaysWinLauncher } from './AlwaysWinLauncher';
import { AwmDataProvider } from './AwmDataProvider';

export class AlwaysWinModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AlwaysWinApi).singleInstance();
    builder.registerType(AwmDataProvider).singleInstance();
    builder.registerType(AlwaysWinLauncher).as(IAlwaysWinMachine).singleInstance();
  }
}
