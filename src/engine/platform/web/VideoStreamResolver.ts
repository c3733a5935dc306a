import { StreamResolver } from '../../content/resolvers/StreamResolver';
import { ResourceStream } from '../../content/streams';

/** A clip is downloaded by the element that plays it, so its stream only holds the address. */
export class VideoStreamResolver extends StreamResolver {
  override resolve() {
    this.stream = new ResourceStream(this.url);
    return super.resolve();
  }
}
