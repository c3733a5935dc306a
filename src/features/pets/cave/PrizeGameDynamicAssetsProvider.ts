import { Exception } from '#core/errors';
import { string } from '#core/records/fields';
import { featureArt, items } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class PrizeGamePopupsException extends Exception {}
export class PrizeGameCaveAssetUrlsDto {
  caveBackground = string();
}
export class PrizeGameDynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.Pet },
  { getPrizeGameCaveDynamicArtModelAsync: items('Art_Game', PrizeGameCaveAssetUrlsDto) },
) {}
export { PrizeGameDynamicAssetsProvider as IPrizeGameDynamicAssetsProvider };
