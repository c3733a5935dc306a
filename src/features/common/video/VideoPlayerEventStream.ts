import { reporter } from '#framework/services/eventstream/reporters/reporter';

export class VideoPlayerEventStream extends reporter({ videoFail: 'videoFail' }) {}
export { VideoPlayerEventStream as IVideoPlayerEventStream };
