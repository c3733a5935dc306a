import { string } from '#core/records/fields';
import { featureArt, items } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

class CookiePictures {
  cookie = string();
}

export class FortuneCookieArt extends featureArt(
  { key: DynamicAssetKey.RewardsCommon },
  { getPicturesAsync: items('Art_FortuneCookie', CookiePictures) },
) {}
