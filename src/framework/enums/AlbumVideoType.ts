import { enumTools } from '#core/records/enumTools';

/** Videos of the album. */
export enum AlbumVideoType {
  GroupCompletionVideo,
}
export const AlbumVideoTypeTools = enumTools('AlbumVideoType', AlbumVideoType);
