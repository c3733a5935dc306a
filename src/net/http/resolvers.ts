import { mapper } from '#core/records/mapper';
import type { HttpBackendResponse, ResolvedRequest, ResponseType } from './HttpBackend';
import { HttpHeaders } from './HttpHeaders';
import { type HttpBody, HttpRequest, MediaTypes } from './HttpRequest';
import { parseJson } from './readJson';

const megabyte = 1024 * 1024;

/** Turns the body of a response into what the caller wants. */
export interface ContentResolver<T> {
  readonly responseType: ResponseType;
  resolveAsync(response: HttpBackendResponse): Promise<T>;
}

export class TextContentResolver implements ContentResolver<string> {
  readonly responseType = 'text';
  constructor(private readonly maxBytes = 16 * megabyte) {}

  resolveAsync(response: HttpBackendResponse) {
    return response.readTextAsync(this.maxBytes);
  }
}

export class JsonContentResolver implements ContentResolver<unknown> {
  readonly responseType = 'text';

  async resolveAsync(response: HttpBackendResponse) {
    return parseJson(await new TextContentResolver().resolveAsync(response));
  }
}

export class ArrayBufferContentResolver implements ContentResolver<ArrayBuffer> {
  readonly responseType = 'arraybuffer';
  constructor(private readonly maxBytes = 256 * megabyte) {}

  resolveAsync(response: HttpBackendResponse) {
    return response.readBufferAsync(this.maxBytes);
  }
}

export class BlobContentResolver implements ContentResolver<Blob> {
  readonly responseType = 'arraybuffer';

  async resolveAsync(response: HttpBackendResponse) {
    const buffer = await new ArrayBufferContentResolver().resolveAsync(response);
    return new Blob([buffer], { type: response.headers.get('Content-Type') });
  }
}

/** Makes a request ready for the platform: texts, bytes and forms travel as they are, records as JSON. */
export class AutoRequestResolver {
  resolve({ method, url, body, headers }: HttpRequest, defaultHeaders: HttpHeaders): ResolvedRequest {
    const all = new HttpHeaders(defaultHeaders);
    for (const [name, value] of headers) all.set(name, value);
    const isRecord = body !== undefined && !isSendable(body);
    if (isRecord) all.set('Content-Type', MediaTypes.JSON);
    return new HttpRequest(method, url, isRecord ? JSON.stringify(mapper.write(body)) : body, all) as ResolvedRequest;
  }
}

const isSendable = (body: unknown): body is HttpBody =>
  typeof body === 'string' ||
  body instanceof ArrayBuffer ||
  ArrayBuffer.isView(body) ||
  body instanceof Blob ||
  body instanceof FormData;
