import { newGuid } from '#core/guid';
import { bytesOf, TextEncoderStub } from './encodings';

type BlobPart = string | ArrayBuffer | ArrayBufferView | BlobStub;

export class BlobStub {
  readonly bytes: Uint8Array<ArrayBuffer>;
  readonly type: string;

  constructor(parts: readonly BlobPart[] = [], { type = '' } = {}) {
    const pieces = parts.map(toBytes);
    this.type = type;
    this.bytes = new Uint8Array(pieces.reduce((size, piece) => size + piece.length, 0));
    let offset = 0;
    for (const piece of pieces) {
      this.bytes.set(piece, offset);
      offset += piece.length;
    }
  }

  get size() {
    return this.bytes.length;
  }

  async arrayBuffer() {
    return this.bytes.slice().buffer;
  }
}

function toBytes(part: BlobPart): Uint8Array {
  if (part instanceof BlobStub) return part.bytes;
  return typeof part === 'string' ? new TextEncoderStub().encode(part) : bytesOf(part);
}

export class FormDataStub {
  private readonly fields: [name: string, value: string | BlobStub, fileName: string][] = [];

  append(name: string, value: unknown, fileName = 'blob') {
    this.fields.push([name, value instanceof BlobStub ? value : String(value), fileName]);
  }

  /** The form as the body of a request. */
  _blob(): BlobStub {
    const boundary = `----form${newGuid()}`;
    const parts = this.fields.flatMap(([name, value, fileName]) => [
      `--${boundary}\r\nContent-Disposition: form-data; name=${quoted(name)}`,
      typeof value === 'string'
        ? ''
        : `; filename=${quoted(fileName)}\r\nContent-Type: ${value.type || 'application/octet-stream'}`,
      '\r\n\r\n',
      value,
      '\r\n',
    ]);
    return new BlobStub([...parts, `--${boundary}--\r\n`], { type: `multipart/form-data; boundary=${boundary}` });
  }
}

const quoted = (name: string) => `"${name.replace(/["\r\n]/g, encodeURIComponent)}"`;
