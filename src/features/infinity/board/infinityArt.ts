import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DynamicAssetsHolder } from '#framework/assets/dynamic/DynamicAssetsHolder';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { BoardGameDataProvider } from '../data/BoardGameDataProvider';
import { infinityGames } from '../data/infinityGames';

/** The pictures and texts that the server publishes for the challenge. */
abstract class InfinityArt extends DynamicAssetsHolder {
  loadAsync(token?: CancellationToken) {
    return this.preloadAsync(DynamicAssetKey.InfinityChallenge, token);
  }
}

/** The background and the logo of the board game that is on. */
export class BoardGameFeaturedPopupAssets extends InfinityArt {
  private readonly names = inject(BoardGameDataProvider).featuredGameConfig ?? infinityGames[0];

  getAllAssetNames(): readonly string[] {
    return [this.names.dynamicBackgroundName, this.names.logoName];
  }

  get background() {
    return this.getAssetV3(this.names.dynamicBackgroundName);
  }

  get logo() {
    return this.getAssetV3(this.names.logoName);
  }
}
const completeLogo = 'completeLogo';
export class CompleteBoardDynamicAssets extends BoardGameFeaturedPopupAssets {
  override getAllAssetNames() {
    return [...new Set([...super.getAllAssetNames(), completeLogo])];
  }

  get completeLogo() {
    return this.getAssetV3(completeLogo);
  }
}

export enum SpotItemDynamicAssetsAssetName {
  RewardSpot = 'rewardSpot',
  MissionSpot = 'missionSpot',
}
export class SpotItemDynamicAssets extends InfinityArt {
  getAllAssetNames() {
    return Object.values(SpotItemDynamicAssetsAssetName);
  }
}

const pages = ['tutorial1', 'tutorial2', 'tutorial3', 'tutorial4'];
export class TutorialAssets extends InfinityArt {
  getAllAssetNames() {
    return pages;
  }

  pictureOf(page: number) {
    return this.getAssetV3(pages[page - 1] ?? '');
  }

  textOf(page: number) {
    return this.getTextAsset(`tutorialText${page}`);
  }
}
