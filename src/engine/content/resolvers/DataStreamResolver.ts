import { InvalidOperationException } from '#core/errors';
import type { IDownloadTransport } from '../../platform/IDownloadTransport';
import { type AssetInfo, AssetType } from '../assets/AssetInfo';
import { BytesLoader, TextLoader } from '../loaders/HttpLoader';
import type { Loader } from '../loaders/Loader';
import { MemoryStream, ResourceStream } from '../streams';
import { LoaderStreamResolver } from './StreamResolver';

/** Serves files that the readers decode themselves. Of a failure the caller learns from the loader alone. */
export class DataStreamResolver extends LoaderStreamResolver<Uint8Array | string> {
  constructor(
    asset: AssetInfo,
    private readonly transport: IDownloadTransport,
  ) {
    super(asset);
  }

  protected createLoader(): Loader<Uint8Array | string> {
    const { type } = this.asset;
    if (type === AssetType.Text) return new TextLoader(this.url, this.transport);
    if (type === AssetType.Bytes || type === AssetType.Pvr) return new BytesLoader(this.url, this.transport);
    throw new InvalidOperationException(`Unknown asset type '${type}'`);
  }

  protected createStream(content: Uint8Array | string) {
    return typeof content === 'string' ? new ResourceStream(content) : new MemoryStream(content);
  }

  protected override onLoaded(loader: Loader<Uint8Array | string>) {
    if (loader.isSuccess) super.onLoaded(loader);
  }
}

/** The bytes of one variant of an asset: a compressed texture, an encoded sound. */
export class BytesStreamResolver extends LoaderStreamResolver<Uint8Array> {
  constructor(
    asset: AssetInfo,
    file: string | undefined,
    private readonly transport: IDownloadTransport,
  ) {
    super(asset, file);
  }

  protected createLoader() {
    return new BytesLoader(this.url, this.transport);
  }

  protected createStream(bytes: Uint8Array) {
    return new MemoryStream(bytes);
  }
}
