import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { AssetsApi } from '../../api/assets/AssetsApi';
import { CachedAssetDownloader, IAssetDataProvider } from './CachedAssetDownloader';
import { CachedSoundFactory } from './CachedSoundFactory';
import { CachedTextFactory } from './CachedTextFactory';
import {
  DynamicAssetsImageContentProvider,
  DynamicAssetsObjectContentProvider,
  DynamicAssetsResourceContentProvider,
  DynamicAssetsTextContentProvider,
  DynamicAssetsVideoUrlContentProvider,
  IDynamicAssetContentProvider,
} from './contentProviders';
import { DynamicAssetsCachedStorage } from './DynamicAssetsCachedStorage';
import { IDynamicAssetsInfoProvider } from './dynamicAssetsInfo';
import { DynamicAssetsService } from './DynamicAssetsService';
import { DynamicAssetsVideoUrlProvider } from './DynamicAssetsVideoUrlProvider';
import { infoProviders } from './infoProviders';
import { ChunkSizeProvider, MaxParallelTaskCountProvider } from './limits';
import { SlotSupportedDynamicAssetsTypeProvider } from './SlotSupportedDynamicAssetsTypeProvider';

const contentProviders: (new () => IDynamicAssetContentProvider)[] = [
  DynamicAssetsImageContentProvider,
  DynamicAssetsObjectContentProvider,
  DynamicAssetsResourceContentProvider,
  DynamicAssetsTextContentProvider,
  DynamicAssetsVideoUrlContentProvider,
];

export class DynamicAssetsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AssetsApi).singleInstance();
    builder.registerType(DynamicAssetsCachedStorage).singleInstance();
    builder.registerType(DynamicAssetsService).singleInstance();
    builder.registerType(DynamicAssetsVideoUrlProvider).singleInstance();
    builder.registerType(SlotSupportedDynamicAssetsTypeProvider).singleInstance();
    builder.registerType(CachedAssetDownloader).as(IAssetDataProvider).singleInstance();
    builder.registerType(CachedTextFactory);
    builder.registerType(CachedSoundFactory).singleInstance();
    for (const type of contentProviders) builder.registerType(type).as(IDynamicAssetContentProvider).singleInstance();
    for (const type of infoProviders) builder.registerType(type).as(IDynamicAssetsInfoProvider).singleInstance();
    this.registerChunkSizeProvider(builder);
  }

  private registerChunkSizeProvider(builder: ContainerBuilder) {
    builder.registerType(MaxParallelTaskCountProvider).singleInstance();
    builder.registerType(ChunkSizeProvider).singleInstance();
  }
}
