import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType, RemoteAssetsTypeTools } from '#framework/enums/RemoteAssetsType';
import { InfinityChallengeBoardType, InfinityChallengeGameType, InfinityChallengeGameTypeTools } from './BoardGameApi';

/** One look of the infinity challenge, with its boards in their order. */
export class FeaturedGameConfig {
  constructor(
    readonly featureType: FeatureType,
    readonly gameType: InfinityChallengeGameType,
    readonly remoteAssetsType: RemoteAssetsType,
    readonly boardTypesCollection: readonly InfinityChallengeBoardType[],
    /** The pictures of its popups. */
    readonly dynamicBackgroundName: string,
    readonly logoName: string,
  ) {}

  /** The server knows the game under this text. */
  get gameText() {
    return InfinityChallengeGameTypeTools.toText(this.gameType);
  }

  /** The folder that its scenes stand in. */
  get gameFeaturePathName() {
    return RemoteAssetsTypeTools.toText(this.remoteAssetsType);
  }
}

const { BorinFirstBoard, BorinSecondBoard, BorinThirdBoard, SpiritsFirstBoard, SpiritsSecondBoard, SpiritsThirdBoard } =
  InfinityChallengeBoardType;

/** Of several that are on, the first counts. */
export const infinityGames = [
  new FeaturedGameConfig(
    FeatureType.BorinBoardGame,
    InfinityChallengeGameType.BorinBoardGame,
    RemoteAssetsType.BorinBoardGame,
    [BorinFirstBoard, BorinSecondBoard, BorinThirdBoard],
    'background',
    'logo',
  ),
  new FeaturedGameConfig(
    FeatureType.InfinityChallenge,
    InfinityChallengeGameType.InfinityChallenge,
    RemoteAssetsType.MysticalSpiritsInfinity,
    [SpiritsFirstBoard, SpiritsSecondBoard, SpiritsThirdBoard],
    'background',
    'spiritsLogo',
  ),
] as const;
