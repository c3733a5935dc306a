import { int, list, map, string } from '#core/records/fields';

export type ViewKind = 'AT_FIRST' | 'PARTLY' | 'TO_END';

/** A video that was made for this player. */
export class CampaignInfo {
  constructor(
    public campaignId = string(),
    public landingPage = string(),
    public video = string(),
    public campaignName = string(),
    public viewedMap = map(String, int),
  ) {}

  /** How often the video was viewed in that way. */
  getViewedMapValue(key: ViewKind): number {
    return this.viewedMap?.get(key) ?? 0;
  }
}

export class UserCampaignsResponse {
  userCampaigns = list(CampaignInfo);
}

export class StoryInfoItem {
  id = 0;
  /** It lacks the ending of the file. */
  videoUrl = string();
  thumbnailUrl = string();
  previewUrl = string();
  description = string();
}

export class StoryInfoDto {
  storyInfo = list(StoryInfoItem);
}
