import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { AssetsModule } from '#framework/assets/AssetsModule';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { DynamicAssetBuilderFactory } from '../ui/resources/DynamicAssetBuilderFactory';
import { RemoteAssetsCommander } from './downloads/RemoteAssetsCommander';
import { RemoteLazyAssetsCommander } from './downloads/RemoteLazyAssetsCommander';
import { RemoteResourceDownloadingToasterController } from './downloads/RemoteResourceDownloadingToasterController';
import { MachineAssetsDownloadScheduler } from './MachineAssetsDownloadScheduler';

/** The framework's assets and downloads, with the parts of them that know lobby and controls. */
export class DownloadsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new AssetsModule());
    builder.registerType(RemoteAssetsCommander).as(IRemoteAssetsCommander).singleInstance().autoActivate();
    builder.registerType(RemoteLazyAssetsCommander).singleInstance();
    builder.registerType(RemoteResourceDownloadingToasterController).singleInstance().autoActivate();
    builder.registerType(DynamicAssetBuilderFactory).instancePerLifetimeScope();
    builder.registerType(MachineAssetsDownloadScheduler).asSelf().singleInstance().autoActivate();
  }
}
