import { service } from '#core/di/service';
import type { AssetsStorageStructure } from './folders/AssetFolder';
import type { ContentNode } from './folders/ContentNode';

export interface IContentNodeProvider {
  /** The folders that the asset server is known to have. */
  readonly assetsStorageStructure: AssetsStorageStructure;
  /** Returns nothing for a folder that has not been loaded. */
  get(folder: string): ContentNode | undefined;
  /** Downloads the folder where needed; fails with a `ContentException` when its package is missing or damaged. */
  getAsync(folder: string): Promise<ContentNode>;
}
export const IContentNodeProvider = service<IContentNodeProvider>('IContentNodeProvider');
