import { ContentException } from '../../../content/ContentException';
import type { SurfaceFormat } from '../../enums';
import type { ISize } from '../../math/Size';
import { LevelDescription, mipsLevel } from '../../textures/LevelDescription';
import { SurfaceFormatTools } from '../../textures/SurfaceFormatTools';

/** No device has larger textures. */
const longestSide = 16_384;

/** The signed 32-bit number, lowest byte first, at a place of a file. */
export function readInt(bytes: Uint8Array, at: number): number {
  checkRange(bytes, at, 4);
  return bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16) | (bytes[at + 3]! << 24);
}

/** A copy, which is aligned for any kind of view and outlives the file. */
export function copyBytes(bytes: Uint8Array, at: number, count: number): Uint8Array<ArrayBuffer> {
  checkRange(bytes, at, count);
  return new Uint8Array(bytes.subarray(at, at + count));
}

/** There is at least one level, and none beyond that of one pixel. */
export function describeLevels(format: SurfaceFormat, { width, height }: ISize, count: number) {
  if (Math.min(width, height) < 1 || Math.max(width, height) > longestSide) {
    throw new ContentException(`the header gives the impossible size ${width}x${height}`);
  }
  return LevelDescription.make(format, width, height, Math.max(1, Math.min(count, mipsLevel(Math.max(width, height)))));
}

export const levelSize = (format: SurfaceFormat, { width, height }: ISize) =>
  SurfaceFormatTools.getSurfaceSize(format, width, height);

/** A file that is no cube counts as one picture. */
export const faceCountOf = (stored: number) => (stored === 6 ? 6 : 1);

function checkRange(bytes: Uint8Array, at: number, count: number) {
  if (at < 0 || count < 0 || at + count > bytes.length) {
    throw new ContentException(`${count} bytes at ${at} lie outside the ${bytes.length} bytes of the file`);
  }
}

/** What the header of a DDS or KTX file says. Each reader has one, which its next read overwrites. */
export class ContainerHeader {
  format = 0 as SurfaceFormat;
  /** The header has this length in bytes. */
  length = 0;
  width = 0;
  height = 0;
  mipmapCount = 0;
  mipmap0Size = 0;
  blockBytes = 0;
}
