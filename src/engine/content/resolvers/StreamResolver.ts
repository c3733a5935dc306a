import { Signal } from '#core/signals/Signal';
import type { AssetInfo } from '../assets/AssetInfo';
import type { Loader } from '../loaders/Loader';
import type { IPathResolver } from '../paths';
import type { Stream } from '../streams';

export interface IStreamResolverProvider {
  /** Returns nothing for a type of asset that this host cannot use. */
  createStreamResolver(asset: AssetInfo): StreamResolver | undefined;
}

/** Works out which file of an asset this device uses, and turns it into a stream. */
export class StreamResolver {
  readonly streamReady = new Signal<[resolver: StreamResolver]>();
  url: string;
  /** Stays empty when the download failed. It belongs to whoever takes it. */
  stream: Stream | undefined;

  constructor(
    readonly asset: AssetInfo,
    file = asset.url,
  ) {
    this.url = this.resolveUrl(file);
  }

  static pathJoin(folder = '', file = '') {
    return folder === '' || /[/\\]$/.test(folder) ? folder + file : `${folder}/${file}`;
  }

  static checkUrlExtension(url: string, extension: string) {
    return url.toLowerCase().includes(`.${extension.toLowerCase()}`);
  }

  checkCurrentUrlExtension(extension: string) {
    return StreamResolver.checkUrlExtension(this.url, extension);
  }

  withPathResolver(pathResolver: IPathResolver): this {
    this.url = pathResolver.resolvePath(this.url);
    return this;
  }

  /** Gives the loader for the caller to run, or nothing when none is needed. */
  resolve(): Loader | undefined {
    this.streamReady.emit(this);
    return undefined;
  }

  private resolveUrl(file: string | undefined) {
    return StreamResolver.pathJoin(this.asset.basePath, file);
  }
}

/** A resolver whose stream wraps what one loader has fetched. It is ready when the loader ends, well or badly. */
export abstract class LoaderStreamResolver<T> extends StreamResolver {
  override resolve(): Loader<T> {
    const loader = this.createLoader();
    loader.completed.addOnce(() => this.onLoaded(loader), this);
    return loader;
  }

  protected abstract createLoader(): Loader<T>;
  protected abstract createStream(content: T): Stream;

  protected onLoaded({ content }: Loader<T>) {
    if (content !== undefined) this.stream = this.createStream(content);
    this.streamReady.emit(this);
  }
}
