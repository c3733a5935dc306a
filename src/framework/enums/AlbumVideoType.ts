import { enumTools } from '#core/records/enumTools';

export enum AlbumVideoType {
  GroupCompletionVideo,
}
export const AlbumVideoTypeTools = enumTools('AlbumVideoType', AlbumVideoType);
