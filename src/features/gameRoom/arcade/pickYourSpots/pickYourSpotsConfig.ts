import type { ReelIcons } from '#machines/framework/core/answers/iconMatrices';
import { type ISceneLoaderNameConvention, MinimalSlotParams } from '../../../common/reelGame/reelGameParams';

export const reelCount = 5;
export const lineCount = 3;
export const spotCount = 5;
/** What an icon does besides paying. */
export const specialIcons = { double: 11, triple: 12, fivefold: 13, respin: 14, extraSpot: 15 } as const;

export class PickYourSpotsMinimalSlotParams extends MinimalSlotParams {
  override readonly reelCount = reelCount;
  override readonly lineCount = lineCount;
}

export class PickYourSpotsSceneLoaderNameConvention implements ISceneLoaderNameConvention {
  readonly mainSceneName = 'PickYourSpots/Feature/scene.object';
  readonly iconsSceneName = 'PickYourSpots/Feature/icons.object';
  readonly soundsSceneName = 'PickYourSpots/Feature/sounds.object';
}

export class PickYourSpotsSlotConfig {
  /** From the end of a round to its popup. */
  readonly delayBeforeWinPopup = 1200;
  /** The icons that carry an amount. */
  readonly cashIcons: readonly number[] = [1, 2, 3, 4, 5, 6, 7, 8, 9];
}

/** The strips that turn before the first answer. */
export const PickYourSpotsFakeReelsProvider = {
  createFakeReels: (): ReelIcons => [
    [
      9, 6, 5, 1, 4, 9, 6, 4, 3, 1, 9, 3, 4, 5, 2, 9, 5, 1, 4, 6, 9, 3, 1, 4, 6, 9, 5, 3, 6, 1, 9, 4, 3, 7, 1, 9, 4, 5,
      6, 1, 9, 6, 3, 2, 1, 9, 3, 2, 4, 7,
    ],
    [
      15, 3, 5, 1, 4, 15, 6, 4, 3, 2, 15, 3, 4, 5, 2, 15, 5, 4, 4, 6, 15, 3, 2, 4, 6, 15, 5, 3, 6, 8, 15, 4, 3, 7, 2,
      15, 4, 5, 8, 1, 15, 5, 3, 2, 1, 15, 3, 2, 4, 2,
    ],
    [
      14, 3, 5, 1, 4, 14, 1, 4, 3, 1, 14, 6, 4, 5, 2, 14, 5, 8, 4, 6, 14, 3, 2, 4, 6, 14, 5, 3, 6, 8, 14, 1, 4, 7, 2,
      14, 4, 3, 8, 1, 14, 3, 4, 2, 1, 14, 3, 2, 5, 4,
    ],
    [
      11, 3, 5, 1, 4, 12, 6, 4, 3, 1, 12, 3, 4, 5, 2, 11, 5, 8, 4, 6, 11, 3, 8, 4, 6, 11, 3, 3, 6, 5, 13, 3, 3, 7, 2,
      11, 4, 5, 3, 1, 12, 8, 3, 4, 1, 12, 3, 2, 6, 7,
    ],
    [
      9, 6, 5, 1, 4, 9, 6, 4, 3, 1, 9, 3, 4, 5, 2, 9, 5, 1, 4, 6, 9, 3, 1, 4, 6, 9, 5, 3, 6, 1, 9, 4, 3, 7, 1, 9, 4, 5,
      6, 1, 9, 5, 3, 2, 1, 9, 3, 2, 1, 7,
    ],
  ],
};
