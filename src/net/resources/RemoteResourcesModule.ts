import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  RemoteResourceDownloaderSettings,
  RemoteResourceDownloadQueueSettings,
  RemoteResourceManagerSettings,
} from './downloadSettings';
import { DownloadWorker } from './DownloadWorker';
import { IFileStorage, MemoryFileStorage } from './IFileStorage';

/** What every bundle manager stands on. A host with a disk registers its own file storage. */
export class RemoteResourcesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(RemoteResourceDownloadQueueSettings).singleInstance();
    builder.registerType(RemoteResourceDownloaderSettings).singleInstance();
    builder.registerType(RemoteResourceManagerSettings).singleInstance();
    builder.registerType(DownloadWorker);
    builder.registerType(MemoryFileStorage).as(IFileStorage).singleInstance().preserveExistingDefaults();
  }
}
