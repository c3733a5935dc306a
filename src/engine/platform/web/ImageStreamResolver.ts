import { Logger } from '#core/logging/Logger';
import { Loader } from '../../content/loaders/Loader';
import { LoaderStreamResolver } from '../../content/resolvers/StreamResolver';
import { ResourceStream } from '../../content/streams';

const log = new Logger('ImageStreamResolver');

/** Lets the page download and decode a picture. */
export class ImageElementLoader extends Loader<HTMLImageElement> {
  protected override retries = 1;
  private image: HTMLImageElement | undefined;

  protected async performLoad() {
    const image = (this.image = new Image());
    image.crossOrigin = 'anonymous'; // else a picture from another host may not become a texture
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = () => reject(new Error('The picture is missing or damaged'));
      image.src = this.url;
    });
    // Decoding ahead keeps it out of the frame. A hidden page puts it off, and then the upload decodes.
    if (!document.hidden) await image.decode().catch(() => {});
    this.completeWith(image);
  }
  protected override performCancel() {
    if (this.image) cleanUpImageElement(this.image);
  }
}

export class ImageStreamResolver extends LoaderStreamResolver<HTMLImageElement> {
  protected createLoader() {
    return new ImageElementLoader(this.url);
  }
  protected createStream(image: HTMLImageElement) {
    return new ResourceStream(image, () => {
      log.info('ImageStreamResolver::resourceDispose');
      cleanUpImageElement(image);
    });
  }
}

function cleanUpImageElement(image: HTMLImageElement) {
  image.onload = image.onerror = null;
  image.removeAttribute('src');
}
