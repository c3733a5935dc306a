import type { IVideoPlayerDataSourceProvider } from './IVideoPlayerDataSourceProvider';
import { VideoDataSourceDescription, VideoSourceProtocol } from './VideoDataSourceDescription';

const protocolsByExtension = new Map([
  ['m3u8', VideoSourceProtocol.Hls],
  ['mpd', VideoSourceProtocol.Dash],
]);

export class VideoPlayerDataSourceProvider implements IVideoPlayerDataSourceProvider {
  createDataSource(url: string) {
    const extension = url.split(/[?#]/)[0]!.split('.').pop()!.toLowerCase();
    const protocol = protocolsByExtension.get(extension) ?? VideoSourceProtocol.Progressive;
    return Object.assign(new VideoDataSourceDescription(), { url, protocol });
  }
}
