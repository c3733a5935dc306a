import { service } from '#core/di/service';
import type { RemoteResourceBundleManager } from '#net/resources/RemoteResourceBundleManager';

/** Downloads the packages of the features. Their ids are the texts of `RemoteAssetsType`. */
export interface IRemoteAssetsManager extends Pick<
  RemoteResourceBundleManager<string>,
  'isDownloaded' | 'downloadOrPrioritize'
> {}
export const IRemoteAssetsManager = service<IRemoteAssetsManager>('IRemoteAssetsManager');
