import { map, record, string } from '#core/records/fields';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { SkuData } from '#framework/api/rewards/SkuUnit';
import { SkuId } from '#framework/enums/SkuId';

export class TrailSidePanelCommonArt {
  buttonLeft = string();
  buttonRight = string();
  pickingPole = string();
  misteryBox = string();
  trailPhotoFrame = string();
}

export class TrailSidePanelArt {
  common = record(TrailSidePanelCommonArt);
  trailSegments = map(String, String);
  animals = map(String, String);
}

export class SnapsSidePanelAssetUrlsModel {
  readonly common: TrailSidePanelCommonArt;

  constructor(private readonly art: TrailSidePanelArt) {
    this.common = art.common ?? new TrailSidePanelCommonArt();
  }

  getTrailSegmentUrl(segment: string): string {
    return this.art.trailSegments?.get(segment) ?? '';
  }

  /** The animal at the end of footprints. */
  getAnimalUrl(rewards: SkuRewards): string | undefined {
    const animal = rewards.getRewardByType(SkuData, SkuId.SnapsAnimal);
    return animal && this.art.animals?.get(String(animal.itemId));
  }
}
