import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IHttpCommand } from './IHttpCommand';
import {
  CheatRegistryHttpCommand,
  GetCheatsListHttpCommand,
  SetPaymentFailedModeHttpCommand,
  SetRemoteAssetFailedHttpCommand,
  SetTestInfoHttpCommand,
} from './settingCommands';

export class TestHttpCommandsModule extends Module {
  load(builder: ContainerBuilder) {
    registerCommands(builder, [
      CheatRegistryHttpCommand,
      GetCheatsListHttpCommand,
      SetPaymentFailedModeHttpCommand,
      SetRemoteAssetFailedHttpCommand,
      SetTestInfoHttpCommand,
    ]);
  }
}

export function registerCommands(builder: ContainerBuilder, commands: readonly (new () => IHttpCommand)[]) {
  for (const type of commands) builder.registerType(type).asSelf().keyed(IHttpCommand, type.name).externallyOwned();
}
