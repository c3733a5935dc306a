import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { DavaZiridContentParser } from './DavaZiridContentParser';

export class DavaZiridModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DavaZiridContentParser).as(IDynamicAssetContentParser);
  }
}
