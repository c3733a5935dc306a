import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { IconOverlay } from './IconOverlay';

// What features add to the icons. Each is optional.

export interface IBadgeFactory {
  createAsync(token?: CancellationToken): Promise<AbstractNode | undefined>;
}
export interface IAlbumBadgeFactory extends IBadgeFactory {}
export const IAlbumBadgeFactory = service<IAlbumBadgeFactory>('IAlbumBadgeFactory');

export interface ICraftingBadgeFactory extends IBadgeFactory {}
export const ICraftingBadgeFactory = service<ICraftingBadgeFactory>('ICraftingBadgeFactory');

export interface ICollectiblesIconSettings {
  readonly iconOverlay: IconOverlay;
}
export const ICollectiblesIconSettings = service<ICollectiblesIconSettings>('ICollectiblesIconSettings');
