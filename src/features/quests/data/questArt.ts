import type { CancellationToken } from '#core/tasks/CancellationToken';
import { featureArt, optional, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** The pictures of the quests page. */
export class Challenges2DynamicAssetsProvider extends featureArt(
  { key: DynamicAssetKey.QuestCenter },
  { readPicturesAsync: optional(texts('Art_Challenges2')) },
) {
  cacheAssetsAsync() {
    return this.readPicturesAsync();
  }

  /** Resolves to nothing when the server has no picture for the button. */
  async getLearnMoreBtnImageAsync(token?: CancellationToken) {
    const url = (await this.readPicturesAsync(token))?.get('learnMoreButton');
    return url ? this.getImageAssetAsync(url, token) : undefined;
  }
}
export { Challenges2DynamicAssetsProvider as IChallenges2DynamicAssetsProvider };
