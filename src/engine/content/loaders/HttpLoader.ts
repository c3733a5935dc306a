import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { DownloadData, IDownloadTransport } from '../../platform/IDownloadTransport';
import { Loader } from './Loader';

/** Downloads a file and makes its content from the data. */
export abstract class HttpLoader<K extends keyof DownloadData, T> extends Loader<T> {
  protected override retries = 2;
  private readonly cancellation = new CancellationTokenSource();
  private downloaded = 0;

  constructor(
    url: string,
    private readonly transport: IDownloadTransport,
    private readonly responseType: K,
  ) {
    super(url);
  }

  override hurry() {
    this.transport.hurry?.(this.url);
  }

  /** Completes the loader, or fails it for good: asking again does not mend a damaged file. */
  protected abstract onDownloaded(data: DownloadData[K]): void;

  protected async performLoad() {
    const { status, data } = await this.transport.downloadAsync(
      this.url,
      this.responseType,
      this.cancellation.token,
      (fraction) => (this.downloaded = fraction),
    );
    if (status === 200 && data !== undefined) this.onDownloaded(data);
    else this.performFailWithStatus(status);
  }

  protected override performCancel() {
    this.cancellation.cancel();
  }

  protected override resolveProgress() {
    return this.downloaded;
  }
}

export class TextLoader extends HttpLoader<'text', string> {
  constructor(url: string, transport: IDownloadTransport) {
    super(url, transport, 'text');
  }

  protected onDownloaded(text: string) {
    this.completeWith(text);
  }
}

export class BytesLoader extends HttpLoader<'arraybuffer', Uint8Array> {
  constructor(url: string, transport: IDownloadTransport) {
    super(url, transport, 'arraybuffer');
  }

  protected onDownloaded(buffer: ArrayBuffer) {
    this.completeWith(new Uint8Array(buffer));
  }
}
