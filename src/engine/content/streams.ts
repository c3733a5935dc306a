import { fromUtf8 } from '#core/utf8';
import { Disposable } from '../resources/Disposable';

/** A downloaded file, as the readers get it. */
export abstract class Stream extends Disposable {
  position = 0;

  get canSeek() {
    return true;
  }

  rewind() {
    this.position = 0;
  }
}

export class MemoryStream extends Stream {
  readonly bytes: Uint8Array;

  constructor(bytes: Uint8Array | ArrayBuffer) {
    super();
    this.bytes = ArrayBuffer.isView(bytes) ? bytes : new Uint8Array(bytes);
  }

  get length() {
    return this.bytes.length;
  }

  /** Says how many bytes there were. */
  read(buffer: Uint8Array, offset = 0, count = buffer.length - offset): number {
    const part = this.bytes.subarray(this.position, this.position + count);
    buffer.set(part, offset);
    this.position += part.length;
    return part.length;
  }
}

export class StreamWithAlphaPlane extends MemoryStream {
  readonly alphaPlane: MemoryStream;

  constructor(color: Uint8Array, alpha: Uint8Array) {
    super(color);
    this.alphaPlane = new MemoryStream(alpha);
  }
}

/** Carries what the host has already decoded: a text, a picture, a sound. */
export class ResourceStream<T = unknown> extends Stream {
  constructor(
    private readonly loaded: T,
    private readonly free?: (resource: T) => void,
  ) {
    super();
  }

  get resource(): T {
    return this.loaded;
  }

  protected override onDisposing() {
    this.free?.(this.loaded);
  }
}

/** The text of a file, whether it came as text or as bytes. */
export function readText(stream: Stream): string | undefined {
  if (stream instanceof MemoryStream) return fromUtf8(stream.bytes);
  return stream instanceof ResourceStream && typeof stream.resource === 'string' ? stream.resource : undefined;
}
