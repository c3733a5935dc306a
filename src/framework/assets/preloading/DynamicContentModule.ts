import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  DynamicAssetsContentLoaderType,
  DynamicAssetsContentLoaderTypeTools,
} from '../../enums/DynamicAssetsContentLoaderType';
import { IDynamicComponentLoader } from '../IDynamicComponentLoader';
import { ContentHashController } from './ContentHashController';
import { DynamicAssetContentCache } from './DynamicAssetContentCache';
import { DynamicComponentLoader } from './DynamicComponentLoader';
import {
  DynamicAssetPreloadDownloader,
  FontPreloadingProcessor,
  IDynamicAssetPreloadingProcessor,
  ImagePreloadingProcessor,
  SoundPreloadingProcessor,
} from './preloadingProcessors';

/** The loaders of the features' dynamic content, one of each type. */
export class DynamicContentModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ContentHashController).singleInstance();
    builder.registerType(DynamicAssetPreloadDownloader).singleInstance();
    builder.registerType(DynamicAssetContentCache).singleInstance();
    builder.registerType(FontPreloadingProcessor).as(IDynamicAssetPreloadingProcessor).singleInstance();
    builder.registerType(ImagePreloadingProcessor).as(IDynamicAssetPreloadingProcessor).singleInstance();
    builder.registerType(SoundPreloadingProcessor).as(IDynamicAssetPreloadingProcessor).singleInstance();
    for (const type of DynamicAssetsContentLoaderTypeTools.members) {
      if (type === DynamicAssetsContentLoaderType.None) continue;
      builder.registerType(DynamicComponentLoader, type).as(IDynamicComponentLoader).singleInstance();
    }
  }
}
