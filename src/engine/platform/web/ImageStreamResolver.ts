import { Logger } from '#core/logging/Logger';
import { runAndForget } from '#core/tasks/tasks';
import type { AssetInfo } from '../../content/assets/AssetInfo';
import { HttpLoader } from '../../content/loaders/HttpLoader';
import { LoaderStreamResolver, StreamResolver } from '../../content/resolvers/StreamResolver';
import { ResourceStream } from '../../content/streams';
import { decodeAheadAsync, takeDecoded } from '../../graphics/images/decodedAhead';
import type { IDownloadTransport } from '../IDownloadTransport';

const log = new Logger('ImageStreamResolver');

/** Lets the page decode a picture. The transport downloads it: an element tells no status, and waits for ever. */
export class ImageElementLoader extends HttpLoader<'arraybuffer', HTMLImageElement> {
  constructor(url: string, transport: IDownloadTransport) {
    super(url, transport, 'arraybuffer');
  }

  protected onDownloaded(bytes: ArrayBuffer) {
    const image = new Image();
    // Browsers recognise every other format by its first bytes.
    const type = StreamResolver.checkUrlExtension(this.url, 'svg') ? 'image/svg+xml' : '';
    const file = new Blob([bytes], { type });
    image.onload = () => runAndForget(this.decodeAsync(image, file), this, 'Could not decode a picture');
    image.onerror = () => {
      cleanUpImageElement(image);
      this.performFail('The picture is damaged', false);
    };
    image.src = URL.createObjectURL(file);
  }

  private async decodeAsync(image: HTMLImageElement, file: Blob) {
    await decodeAheadAsync(image, file);
    if (this.isCompleted) cleanUpImageElement(image);
    else this.completeWith(image);
  }
}

export class ImageStreamResolver extends LoaderStreamResolver<HTMLImageElement> {
  constructor(
    asset: AssetInfo,
    file: string | undefined,
    private readonly transport: IDownloadTransport,
  ) {
    super(asset, file);
  }

  protected createLoader() {
    return new ImageElementLoader(this.url, this.transport);
  }

  protected createStream(image: HTMLImageElement) {
    return new ResourceStream(image, () => {
      log.info('ImageStreamResolver::resourceDispose');
      cleanUpImageElement(image);
    });
  }
}

function cleanUpImageElement(image: HTMLImageElement) {
  image.onload = null;
  image.onerror = null;
  takeDecoded(image)?.close();
  URL.revokeObjectURL(image.src);
  image.removeAttribute('src');
}
