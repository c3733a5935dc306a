import type { CancellationToken } from '#core/tasks/CancellationToken';
import { fromUtf8 } from '#core/utf8';
import { type HttpBackend, HttpBackendResponse, type ResolvedRequest, type ResponseType } from './HttpBackend';
import { HttpHeaders } from './HttpHeaders';
import type { HttpRequest } from './HttpRequest';

type Fetch = (url: string, init: RequestInit) => Promise<Response>;
/** Resolves when a connection is free, and gives it back when the answer begins. */
export type TakeTurn = (url: string) => Promise<Disposable | undefined>;

export class FetchHttpBackend implements HttpBackend {
  constructor(
    private readonly fetchAsync: Fetch = (url, init) => fetch(url, init),
    private readonly takeTurnAsync?: TakeTurn,
  ) {}

  async sendAsync(request: ResolvedRequest, _type: ResponseType, { signal }: CancellationToken) {
    const { method, url, body } = request;
    using _turn = await this.takeTurnAsync?.(url);
    const headers = Object.fromEntries(request.headers);
    return new FetchHttpResponse(request, await this.fetchAsync(url, { method, headers, body, signal }));
  }
}

export class FetchHttpResponse extends HttpBackendResponse {
  constructor(
    request: HttpRequest,
    private readonly source: Response,
  ) {
    super(request, source.status, new HttpHeaders(source.headers));
  }

  async readTextAsync(maxBytes: number) {
    return fromUtf8(await this.readBufferAsync(maxBytes));
  }

  /** Piece by piece, so that an endless answer ends at the limit. */
  async readBufferAsync(maxBytes: number) {
    const reader = this.source.body?.getReader();
    const pieces: Uint8Array[] = [];
    let size = 0;
    for (let next = await reader?.read(); next?.value; next = await reader?.read()) {
      pieces.push(next.value);
      size += next.value.length;
      this.checkSize(size, maxBytes);
    }
    const bytes = new Uint8Array(size);
    let offset = 0;
    for (const piece of pieces) {
      bytes.set(piece, offset);
      offset += piece.length;
    }
    return bytes.buffer;
  }
}
