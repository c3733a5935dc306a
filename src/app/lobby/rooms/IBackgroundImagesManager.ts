import { service } from '#core/di/service';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { RoomType } from '#framework/enums/RoomType';

/** Downloaded pictures that stand behind the rooms. */
export interface IBackgroundImagesManager {
  isAvailable(type: RoomType): boolean;
  loadAsync(type: RoomType): Promise<AbstractNode>;
}
// Unprovided: the rooms show their scenes' own backgrounds without it.
export const IBackgroundImagesManager = service<IBackgroundImagesManager>('IBackgroundImagesManager');
