const closeKind = 0;
const integerSize = 4;
const headSize = 2 * integerSize;

export class BinaryFrame {
  static readonly CLOSE_FRAME = new BinaryFrame(closeKind, new Uint8Array(0));

  constructor(
    readonly kind: number,
    readonly data: Uint8Array,
  ) {}
}

export class BinaryFrameReader {
  private readonly view: DataView;
  private offset = 0;

  constructor(private readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  }

  /** Returns nothing where no whole frame is left; the close frame is the last. */
  read(): BinaryFrame | undefined {
    const { offset, view, bytes } = this;
    const left = bytes.length - offset;
    this.offset = bytes.length;
    if (left < integerSize) return undefined;
    const kind = view.getInt32(offset);
    if (kind === closeKind) return BinaryFrame.CLOSE_FRAME;
    const length = left < headSize ? -1 : view.getInt32(offset + integerSize);
    if (length < 0 || length > left - headSize) return undefined;
    this.offset = offset + headSize + length;
    return new BinaryFrame(kind, bytes.subarray(offset + headSize, this.offset));
  }
}

/** Several messages in one HTTP body: for each its kind, its length and its bytes. */
export class BinaryFrameCodec {
  static readonly DATA_KIND = 1;

  static encodeMessages(kind: number, messages: readonly Uint8Array[] = []): Uint8Array<ArrayBuffer> {
    const bytes = new Uint8Array(messages.reduce((size, { length }) => size + headSize + length, 0));
    const view = new DataView(bytes.buffer);
    let offset = 0;
    for (const message of messages) {
      view.setInt32(offset, kind);
      view.setInt32(offset + integerSize, message.length);
      bytes.set(message, offset + headSize);
      offset += headSize + message.length;
    }
    return bytes;
  }

  static decodeMessages(bytes: Uint8Array = new Uint8Array(0)): BinaryFrame[] {
    const reader = new BinaryFrameReader(bytes);
    const frames: BinaryFrame[] = [];
    for (let frame = reader.read(); frame; frame = reader.read()) frames.push(frame);
    return frames;
  }
}
