import { deflateSync } from 'node:zlib';

/** Channels from 0 to 255, the opacity from 0 to 1; not premultiplied. */
export type Rgba = readonly [red: number, green: number, blue: number, opacity: number];

export const rgba = (rgb: number, opacity = 1): Rgba => [rgb >> 16, (rgb >> 8) & 255, rgb & 255, opacity];
export const clamp = (value: number, least = 0, most = 1) => Math.max(least, Math.min(most, value));
export function mix(from: Rgba, to: Rgba, amount: number): Rgba {
  const channel = (index: number) => from[index]! + (to[index]! - from[index]!) * clamp(amount);
  return [channel(0), channel(1), channel(2), channel(3)];
}
export const faded = ([red, green, blue, opacity]: Rgba, factor: number): Rgba => [red, green, blue, opacity * factor];

/** Pixels that become a PNG file. */
export class Bitmap {
  /** As the file has them: each row begins with the code of its filter, which stays 0. */
  private readonly rows: Uint8ClampedArray;

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.rows = new Uint8ClampedArray((4 * width + 1) * height);
  }

  paint(left: number, top: number, width: number, height: number, colorAt: (x: number, y: number) => Rgba): this {
    for (let y = 0; y < height; y++) {
      for (let x = 0; x < width; x++) {
        const [red, green, blue, opacity] = colorAt(x, y);
        this.rows.set([red, green, blue, 255 * opacity], (top + y) * (4 * this.width + 1) + 1 + 4 * (left + x));
      }
    }
    return this;
  }

  toPng(): Uint8Array<ArrayBuffer> {
    const signature = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1');
    const eightBitRgba = Buffer.from([8, 6, 0, 0, 0]);
    const head = chunk('IHDR', Buffer.concat([word(this.width), word(this.height), eightBitRgba]));
    const pixels = chunk('IDAT', deflateSync(new Uint8Array(this.rows.buffer)));
    return new Uint8Array(Buffer.concat([signature, head, pixels, chunk('IEND', Buffer.alloc(0))]));
  }
}

const word = (value: number) => Buffer.from([value >>> 24, value >>> 16, value >>> 8, value]);

function chunk(type: string, content: Buffer): Buffer {
  const checked = Buffer.concat([Buffer.from(type), content]);
  let crc = -1;
  for (const byte of checked) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit++) crc = (crc >>> 1) ^ (crc & 1 ? 0xedb88320 : 0);
  }
  return Buffer.concat([word(content.length), checked, word(~crc)]);
}
