import { service } from '#core/di/service';
import type { BundleId, RemoteResourceBundle } from './RemoteResourceBundle';

/** What tools may see of the downloads. */
export interface IDownloadQueue {
  /** The waiting bundles, the next one first. */
  readonly items: readonly BundleId[];
}
export const IDownloadQueue = service<IDownloadQueue>('IDownloadQueue');

export interface IBundleRepository {
  get(id: BundleId): RemoteResourceBundle<BundleId> | undefined;
}
export const IBundleRepository = service<IBundleRepository>('IBundleRepository');
