import { enumTools } from '#core/records/enumTools';

export enum AlbumButtonBadge {
  None,
}
export const AlbumButtonBadgeTools = enumTools('AlbumButtonBadge', AlbumButtonBadge);
