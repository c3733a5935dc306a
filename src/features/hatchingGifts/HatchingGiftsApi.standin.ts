import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { answers } from '#standin/answers';
import { HatchingGiftsApi } from './HatchingGiftsApi';

export default [
  answers(HatchingGiftsApi, { refreshStateAsync: () => ({ gifts: [] }) }),
  assetPack(DynamicAssetKey.HatchingGifts, {}),
];
