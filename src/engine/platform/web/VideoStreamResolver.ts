import { TimeoutException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { withTimeout } from '#core/tasks/tasks';
import type { VideoAssetInfo } from '../../content/assets/AssetInfo';
import { Loader } from '../../content/loaders/Loader';
import type { IPathResolver } from '../../content/paths';
import { LoaderStreamResolver, type StreamResolver } from '../../content/resolvers/StreamResolver';
import { ResourceStream } from '../../content/streams';
import { DisposableExtension } from '../../resources/DisposableExtension';
import { type FirstFrameResource, HtmlVideoResource, type VideoMetadata } from '../../video/HtmlVideoResource';

/** A clip that stands still must not hold up its folder, and all later ones, for ever. */
const maxProbeTime = 30_000;
const log = new Logger('VideoStreamResolver');

export interface ProbedVideo {
  readonly metadata: VideoMetadata;
  readonly startOffset: number;
  readonly firstFrame: FirstFrameResource | undefined;
}
export interface IVideoProbe {
  /** Reads the beginning of a clip. Fails for one that cannot be played. */
  probeAsync(url: string, needsFirstFrame: boolean): Promise<ProbedVideo>;
}

/** Only size, length and first picture come with the folder; the clip is downloaded by the element that plays it. */
export class VideoStreamResolver extends LoaderStreamResolver<HtmlVideoResource> {
  videoLoadingError = false;
  firstFrameLoadingError = false;
  videoStartOffset = 0;

  constructor(
    override readonly asset: VideoAssetInfo,
    file: string | undefined,
    private readonly mediaManager: IVideoProbe,
    private readonly firstFrameResolver?: StreamResolver,
  ) {
    super(asset, file);
  }

  override withPathResolver(pathResolver: IPathResolver) {
    this.firstFrameResolver?.withPathResolver(pathResolver);
    return super.withPathResolver(pathResolver);
  }

  protected createLoader() {
    return new VideoLoader(this.url, () => this.loadResourceAsync());
  }

  protected createStream(video: HtmlVideoResource) {
    DisposableExtension.addReference(video);
    return new ResourceStream(video, resourceDispose);
  }

  private async loadResourceAsync() {
    const picture = await this.loadFirstFrameAsync();
    try {
      const { metadata, startOffset, firstFrame } = await withTimeout(
        this.mediaManager.probeAsync(this.url, !picture),
        maxProbeTime,
      );
      this.videoStartOffset = startOffset;
      return new HtmlVideoResource(metadata, picture ?? firstFrame, this.asset, startOffset);
    } catch (error) {
      this.videoLoadingError = true;
      picture?.dispose();
      throw error;
    }
  }

  /** Without this picture, the first frame is taken from the clip. */
  private async loadFirstFrameAsync() {
    const resolver = this.firstFrameResolver;
    if (!resolver) return undefined;
    await resolver.resolve()?.loadAsync();
    this.firstFrameLoadingError = !resolver.stream;
    if (this.firstFrameLoadingError) log.warn(`The first frame '${resolver.url}' is missing or damaged`);
    return resolver.stream as FirstFrameResource | undefined;
  }
}

function resourceDispose(video: HtmlVideoResource) {
  log.info(`VideoStreamResolver::resourceDispose '${video.videoMetadata.currentSrc}'`);
  DisposableExtension.release(video);
}

class VideoLoader extends Loader<HtmlVideoResource> {
  constructor(
    url: string,
    private readonly loadResourceAsync: () => Promise<HtmlVideoResource>,
  ) {
    super(url);
  }

  protected async performLoad() {
    try {
      const video = await this.loadResourceAsync();
      if (this.isCompleted) video.dispose();
      else this.completeWith(video);
    } catch (error) {
      if (!(error instanceof TimeoutException)) throw error;
      this.performUnreachable('The clip does not come');
    }
  }
}
