import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SpriteNode } from '#engine/nodes/sprites/SpriteNode';

/** Pictures from the network. Made anew for each user, so that `dispose` lets go only what that user loaded. */
export interface ILoadImageHelper extends Disposable {
  /** Names the user in the log. */
  tag: string;
  /** Shows the picture in the holder, fitted into its box where it has one; false when it could not be loaded. */
  loadImageAsync(holder: ContainerNode, address: string, token?: CancellationToken, caches?: boolean): Promise<boolean>;
  tryToCacheImageAsync(address: string): Promise<boolean>;
  tryToCacheImageListAsync(addresses: readonly string[], token?: CancellationToken): Promise<boolean[]>;
  /** Ends when all were tried; never fails. */
  tryCacheImages(addresses: readonly string[], token?: CancellationToken): Promise<void>;
  /** A new node each time. */
  tryLoadImageFromCache(address: string): SpriteNode | undefined;
  dispose(): void;
}
export const ILoadImageHelper = service<ILoadImageHelper>('ILoadImageHelper');
