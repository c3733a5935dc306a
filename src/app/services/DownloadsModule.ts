import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { AssetsModule } from '#framework/assets/AssetsModule';
import { IRemoteAssetsCommander } from '#framework/assets/IRemoteAssetsCommander';
import { DynamicAssetBuilderFactory } from '../ui/resources/DynamicAssetBuilderFactory';
import { MachineAssetsDownloadScheduler } from './MachineAssetsDownloadScheduler';
import { OnDemandAssetsCommander } from './OnDemandAssetsCommander';

/** The framework's assets and downloads, with the parts of them that know lobby and controls. */
export class DownloadsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new AssetsModule());
    builder.registerType(OnDemandAssetsCommander).as(IRemoteAssetsCommander).singleInstance();
    builder.registerType(DynamicAssetBuilderFactory).instancePerLifetimeScope();
    builder.registerType(MachineAssetsDownloadScheduler).asSelf().singleInstance().autoActivate();
  }
}
