import { InvalidOperationException } from '#core/errors';
import { fromUtf8, toUtf8 } from '#core/utf8';

export enum LineEnding {
  LF = '\n',
  CRLF = '\r\n',
}

abstract class TextBuilder {
  constructor(private readonly lineEnding = LineEnding.LF) {}

  abstract append(text: string): void;
  abstract toString(): string;

  appendLine(text: string) {
    this.append(text);
    this.append(this.lineEnding);
  }
}

export class StringTextBuilder extends TextBuilder {
  private text = '';

  append(text: string) {
    this.text += text;
  }

  toString() {
    return this.text;
  }
}

export class ArrayTextBuilder extends TextBuilder {
  private readonly pieces: string[] = [];

  append(text: string) {
    if (text) this.pieces.push(text);
  }

  toString() {
    return this.pieces.join('');
  }
}

/** Writes UTF-8 into a buffer that never grows. */
export class BufferTextBuilder extends TextBuilder {
  private readonly buffer: Uint8Array;
  private offset = 0;

  constructor(size: number, lineEnding?: LineEnding) {
    super(lineEnding);
    this.buffer = new Uint8Array(size);
  }

  append(text: string) {
    const bytes = toUtf8(text);
    if (this.offset + bytes.length > this.buffer.length) {
      throw new InvalidOperationException(`${bytes.length} more bytes do not fit into the buffer`);
    }
    this.buffer.set(bytes, this.offset);
    this.offset += bytes.length;
  }

  reset() {
    this.offset = 0;
  }

  toString() {
    return fromUtf8(this.buffer.subarray(0, this.offset));
  }
}
