import { enumTools } from '#core/records/enumTools';
import { list, string } from '#core/records/fields';
import { BetRangeDto } from '../lobby/jackpotRecords';
import { SkuReward } from '../rewards/SkuReward';

export enum PhotoType {
  Regular,
  Special,
}
export const PhotoTypeTools = enumTools('PhotoType', PhotoType);

export class SnapsPhotoDto {
  id = 0;
  collected = false;
  type = string();
  rewards = list(SkuReward);

  get photoType(): PhotoType {
    return PhotoTypeTools.fromText(this.type, PhotoType.Regular);
  }
}

export class SnapsAlbumSetDto {
  id = 0;
  items = list(SnapsPhotoDto);
  rewards = list(SkuReward);
}

export class SnapsAlbumDto {
  rewards = list(SkuReward);
  albumSets = list(SnapsAlbumSetDto);
  remainingMillis = 0;
}

export class SnapsTrailItemDto {
  /** At which it is reached. */
  progress = 0;
  type = string();
  rewards = list(SkuReward);
}

export class SnapsTrailLaneDto {
  laneId = string();
  barSize = 0;
  betRanges = list(BetRangeDto);
  trailItems = list(SnapsTrailItemDto);
  startPosition = 0;
}
