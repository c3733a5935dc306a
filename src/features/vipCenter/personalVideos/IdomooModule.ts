import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IdomooApi } from './IdomooApi';
import { IdomooAssetConfigProvider } from './IdomooAssetConfigProvider';
import { IdomooDataProvider } from './IdomooDataProvider';
import { IdomooService } from './IdomooService';
import { IdomooViewReporter } from './IdomooViewReporter';

export class IdomooModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(IdomooViewReporter).singleInstance().autoActivate();
    builder.registerType(IdomooDataProvider).singleInstance();
    builder.registerType(IdomooService).singleInstance();
    builder.registerType(IdomooApi).singleInstance();
    builder.registerType(IdomooAssetConfigProvider);
  }
}
