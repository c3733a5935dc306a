import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISuperWinIndicatorLauncher } from '#machines/framework/screen/stage/slotFeatures';
import { SuperWinIndicatorLauncher } from './SuperWinIndicatorLauncher';
import { SuperWinApi, SuperWinService } from './SuperWinService';

export class SuperWinModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SuperWinApi).singleInstance();
    builder.registerType(SuperWinService).singleInstance();
    builder.registerType(SuperWinIndicatorLauncher).as(ISuperWinIndicatorLauncher).externallyOwned();
  }
}
