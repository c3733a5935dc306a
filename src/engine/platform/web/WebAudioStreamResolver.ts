import { WebAudioSoundResource } from '../../audio/web/WebAudioSoundResource';
import { type AssetInfo, AssetType } from '../../content/assets/AssetInfo';
import { WebAudioLoader } from '../../content/loaders/WebAudioLoader';
import { LoaderStreamResolver } from '../../content/resolvers/StreamResolver';
import { ResourceStream } from '../../content/streams';
import { DisposableExtension } from '../../resources/DisposableExtension';
import type { IDownloadTransport } from '../IDownloadTransport';

export class WebAudioStreamResolver extends LoaderStreamResolver<WebAudioSoundResource> {
  constructor(
    asset: AssetInfo,
    file: string | undefined,
    private readonly transport: IDownloadTransport,
    private readonly context: BaseAudioContext,
    private readonly buffersDuration = 0,
  ) {
    super(asset, file);
  }

  protected createLoader() {
    // A minute of music is 20 MB once it is decoded.
    const isLazy = this.asset.type === AssetType.Music;
    const create = (bytes: ArrayBuffer) =>
      new WebAudioSoundResource(this.context, new Uint8Array(bytes), isLazy, this.buffersDuration);
    return new WebAudioLoader(this.url, this.transport, (bytes) => (bytes.byteLength ? create(bytes) : undefined));
  }

  /** Folders that name one file share the stream, so the sound lives at least as long as that. */
  protected createStream(sound: WebAudioSoundResource) {
    DisposableExtension.addReference(sound);
    return new ResourceStream(sound, () => DisposableExtension.release(sound));
  }
}
