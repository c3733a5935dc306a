import { string } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { featureArt, items, table, texts } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class SpotTheDiffLobbyAssetsModel {
  background = string();
  logo = string();
  tilesBg = string();
  tilesIcon = string();
  iconPlay = string();
}
export class SpotTheDiffMainPageAssetsModel {
  spotTheDiffBg = string();
  lvlBg = string();
  lvlShine = string();
}
/** The pages of a tutorial of two have pictures of their own. */
export class SpotTheDiffTutorialAssetsModel {
  bg1 = string();
  bg1b = string();
  bg2 = string();
  bg2b = string();
  bg3 = string();
}
class LevelPictures {
  left = string();
  right = string();
}
class CongratsText {
  value = '';
}

export const SpotTheDiffAssetsConstants = {
  LOBBY_SCREEN: 'Art_LobbyScreen',
  MAIN_PAGE: 'Art_MainPage',
  TUTORIAL: 'Art_Tutorial',
  STAGES: 'Art_Stages',
  CONGRATS: 'Config_Congrats',
  LEFT_IMAGE: 'left',
  RIGHT_IMAGE: 'right',
} as const;
const names = SpotTheDiffAssetsConstants;

export class SpotTheDiffDynamicResourceProvider extends featureArt(
  { key: DynamicAssetKey.SpotTheDiff },
  {
    getLobbyArtAsync: items(names.LOBBY_SCREEN, SpotTheDiffLobbyAssetsModel),
    getMainPageArtAsync: items(names.MAIN_PAGE, SpotTheDiffMainPageAssetsModel),
    getTutorialArtAsync: items(names.TUTORIAL, SpotTheDiffTutorialAssetsModel),
    getStagesArtAsync: texts(names.STAGES),
    getDynamicConfigAsync: table(names.CONGRATS, CongratsText),
    getLevelPicturesAsync: items(
      (assetName: string) => `Art_${assetName}`,
      LevelPictures,
      DynamicAssetKey.SpotTheDiffMainPictures,
    ),
  },
) {
  /** Gives one side of a level, as a new node. */
  async downloadLevelImageAsync(assetName: string, side: 'left' | 'right', token?: CancellationToken) {
    return this.getImageAssetAsync((await this.getLevelPicturesAsync(assetName, token))[side] ?? '', token);
  }
}
export { SpotTheDiffDynamicResourceProvider as ISpotTheDiffDynamicResourceProvider };
