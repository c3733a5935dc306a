import { enumTools } from '#core/records/enumTools';
import { OfferAssets } from '../offerAssets';

export enum PersonalOfferBasicAssetsAssetName {
  Background,
}
export const PersonalOfferBasicAssetsAssetNameTools = enumTools(
  'PersonalOfferBasicAssetsAssetName',
  PersonalOfferBasicAssetsAssetName,
  { Background: 'backgroundImage' },
);

export class PersonalOfferBasicAssets extends OfferAssets<PersonalOfferBasicAssetsAssetName> {
  protected readonly names = PersonalOfferBasicAssetsAssetNameTools;

  get background() {
    return this.getAsset(PersonalOfferBasicAssetsAssetName.Background);
  }
}
export class PersonalOfferRollingAssets extends PersonalOfferBasicAssets {}

/** It also serves the layouts that differ from the bundles' only in their scene. */
export class PersonalOfferBundlesAssets extends PersonalOfferBasicAssets {
  override getAllAssetNames() {
    return [...super.getAllAssetNames(), 'newsfeedBackgroundImage', 'newsfeedMenuText', 'disclaimerText'];
  }

  get newsfeedBackground() {
    return this.getAssetV3('newsfeedBackgroundImage');
  }

  get newsfeedMenuText() {
    return this.getTextAsset('newsfeedMenuText') ?? '';
  }

  get disclaimerText() {
    return this.getTextAsset('disclaimerText') ?? '';
  }
}
