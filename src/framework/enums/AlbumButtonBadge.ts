import { enumTools } from '#core/records/enumTools';

/** The badge on the album's button. */
export enum AlbumButtonBadge {
  None,
}
export const AlbumButtonBadgeTools = enumTools('AlbumButtonBadge', AlbumButtonBadge);
