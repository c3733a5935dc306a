import { DynamicAssetsHolder } from '#framework/assets/dynamic/DynamicAssetsHolder';

export class VipCenterAssets extends DynamicAssetsHolder {
  getAllAssetNames() {
    return ['newsFeedLogo'];
  }

  get newsFeedLogo() {
    return this.getAssetV3('newsFeedLogo');
  }
}

/** What a personal offer shows in the feed. One without a background stays out of it. */
export class VipCenterOfferAssets extends DynamicAssetsHolder {
  getAllAssetNames() {
    return ['newsfeedBackgroundImage', 'newsfeedMenuText'];
  }

  get newsfeedBackground() {
    return this.getAssetV3('newsfeedBackgroundImage');
  }

  get newsfeedMenuText() {
    return this.getTextAsset('newsfeedMenuText') ?? 'Special offer';
  }
}
