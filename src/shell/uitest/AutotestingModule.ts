import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { MachineResourceManager } from '#framework/assets/downloads/MachineResourceManager';
import { IBundleRepository, IDownloadQueue } from '#net/resources/downloadStatus';
import {
  ClearAuthContextHttpCommand,
  DownloadQueueStatusHttpCommand,
  PublishEventHttpCommand,
  SetDeviceIdsHttpCommand,
  SetTimeScaleHttpCommand,
  ShowServicePopupHttpCommand,
} from './commands/clientCommands';
import { SetDynamicConfigSourceHttpCommand } from './commands/settingCommands';
import { registerCommands, TestHttpCommandsModule } from './commands/TestHttpCommandsModule';
import { TestController } from './TestController';

/** The commands of automated tests. Builds for players never load it. */
export class AutotestingModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TestController).singleInstance();
    builder.register(IDownloadQueue, (scope) => scope.resolve(MachineResourceManager).queue).externallyOwned();
    builder.register(IBundleRepository, (scope) => scope.resolve(MachineResourceManager).repository).externallyOwned();
    builder.registerModule(new TestHttpCommandsModule());
    registerCommands(builder, [
      ClearAuthContextHttpCommand,
      DownloadQueueStatusHttpCommand,
      PublishEventHttpCommand,
      SetDeviceIdsHttpCommand,
      SetDynamicConfigSourceHttpCommand,
      SetTimeScaleHttpCommand,
      ShowServicePopupHttpCommand,
    ]);
  }
}
