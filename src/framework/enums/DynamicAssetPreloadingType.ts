import { enumTools } from '#core/records/enumTools';

/** Files fetched ahead. */
export enum DynamicAssetPreloadingType {
  Image,
  Font,
  Sound,
}
export const DynamicAssetPreloadingTypeTools = enumTools('DynamicAssetPreloadingType', DynamicAssetPreloadingType);
