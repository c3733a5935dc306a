import type { IDownloadTransport } from '../../platform/IDownloadTransport';
import type { AssetInfo } from '../assets/AssetInfo';
import { BatchLoader } from '../loaders/BatchLoader';
import { BytesLoader } from '../loaders/HttpLoader';
import type { Loader } from '../loaders/Loader';
import type { IPathResolver } from '../paths';
import { StreamWithAlphaPlane } from '../streams';
import { LoaderStreamResolver, StreamResolver } from './StreamResolver';

/** Serves a compressed texture whose format has no alpha, which therefore lies in a second file. */
export class AlphaPlaneStreamResolver extends LoaderStreamResolver<readonly Loader[]> {
  private alphaUrl: string;

  constructor(
    asset: AssetInfo,
    [colorFile, alphaFile]: readonly [string, string],
    private readonly transport: IDownloadTransport,
  ) {
    super(asset, colorFile);
    this.alphaUrl = StreamResolver.pathJoin(asset.basePath, alphaFile);
  }

  override withPathResolver(pathResolver: IPathResolver) {
    this.alphaUrl = pathResolver.resolvePath(this.alphaUrl);
    return super.withPathResolver(pathResolver);
  }

  protected createLoader() {
    return new BatchLoader([this.url, this.alphaUrl].map((url) => new BytesLoader(url, this.transport)));
  }

  protected createStream([color, alpha]: readonly Loader[]) {
    return new StreamWithAlphaPlane(color!.content as Uint8Array, alpha!.content as Uint8Array);
  }
}
