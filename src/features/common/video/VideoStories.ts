import { string } from '#core/records/fields';
import type { StoryInfoDto } from '#framework/api/vip/videoRecords';

export class VideoStoryItem {
  id = 0;
  description = string();
  videoUrl = string();
  thumbnailUrl = string();
  previewUrl = string();
}

export class VideoStories {
  readonly storyInfoItems: VideoStoryItem[];

  constructor(stories?: StoryInfoDto) {
    this.storyInfoItems = (stories?.storyInfo ?? []).map((story) =>
      Object.assign(new VideoStoryItem(), story, { videoUrl: story.videoUrl && `${story.videoUrl}.mp4` }),
    );
  }
}
