import { enumTools } from '#core/records/enumTools';

/** The videos of the album. */
export enum AlbumVideoType {
  GroupCompletionVideo,
}
export const AlbumVideoTypeTools = enumTools('AlbumVideoType', AlbumVideoType);
