import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicConfigProvider } from '../dynamic/IDynamicConfigProvider';
import {
  DynamicAssetConfigDtoCreator,
  DynamicAssetConfigDtoParser,
  DynamicAssetConfigDtoValidator,
} from './DynamicAssetConfigDto';
import { DynamicConfigProvider } from './DynamicConfigProvider';

export class DynamicAssetConfigModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DynamicAssetConfigDtoCreator);
    builder.registerType(DynamicAssetConfigDtoValidator);
    builder.registerType(DynamicAssetConfigDtoParser);
    builder.registerType(DynamicConfigProvider).as(IDynamicConfigProvider);
  }
}
