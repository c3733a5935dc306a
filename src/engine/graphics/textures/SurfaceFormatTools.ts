import { SurfaceFormat } from '../enums';

/** The pixels that a format stores together, and in how many bytes. */
type Block = readonly [width: number, height: number, bytes: number];

// oxfmt-ignore
const astcBlocks = [
  [4, 4], [5, 4], [5, 5], [6, 5], [6, 6], [8, 5], [8, 6], [8, 8], [10, 5], [10, 6], [10, 8], [10, 10], [12, 10], [12, 12],
] as const;

const blocks: Partial<Record<SurfaceFormat, Block>> = {
  [SurfaceFormat.Rgb888]: [1, 1, 3],
  [SurfaceFormat.Rgba8888]: [1, 1, 4],
  [SurfaceFormat.Bgra8888]: [1, 1, 4],
  [SurfaceFormat.Rgb565]: [1, 1, 2],
  [SurfaceFormat.Rgba4444]: [1, 1, 2],
  [SurfaceFormat.Argb4444]: [1, 1, 2],
  [SurfaceFormat.Rgba5551]: [1, 1, 2],
  [SurfaceFormat.Argb1555]: [1, 1, 2],
  [SurfaceFormat.RgbPvrtc2Bpp]: [8, 4, 8],
  [SurfaceFormat.RgbaPvrtc2Bpp]: [8, 4, 8],
  [SurfaceFormat.RgbPvrtc4Bpp]: [4, 4, 8],
  [SurfaceFormat.RgbaPvrtc4Bpp]: [4, 4, 8],
  [SurfaceFormat.Luminance8]: [1, 1, 1],
  [SurfaceFormat.LuminanceAlpha88]: [1, 1, 2],
  [SurfaceFormat.Alpha8]: [1, 1, 1],
  [SurfaceFormat.Depth24Stencil8]: [1, 1, 4],
  [SurfaceFormat.Depth16]: [1, 1, 2],
  [SurfaceFormat.RgbS3tcDxt1]: [4, 4, 8],
  [SurfaceFormat.RgbaS3tcDxt1]: [4, 4, 8],
  [SurfaceFormat.RgbaS3tcDxt3]: [4, 4, 16],
  [SurfaceFormat.RgbaS3tcDxt5]: [4, 4, 16],
  [SurfaceFormat.Rgb8Etc2]: [4, 4, 8],
  [SurfaceFormat.Rgba8Etc2Eac]: [4, 4, 16],
  [SurfaceFormat.Etc1Rgb8]: [4, 4, 8],
  [SurfaceFormat.Etc1Rgb8Alpha]: [4, 4, 8],
};

export class SurfaceFormatTools {
  static getName(format: SurfaceFormat) {
    return SurfaceFormat[format] ?? String(format);
  }

  static isCompressed(format: SurfaceFormat) {
    return blockOf(format)[0] > 1;
  }

  /** The bytes of one level; 0 for an unknown format. */
  static getSurfaceSize(format: SurfaceFormat, width: number, height: number) {
    const [blockWidth, blockHeight, bytes] = blockOf(format);
    const leastBlocks = format >= SurfaceFormat.RgbPvrtc2Bpp && format <= SurfaceFormat.RgbaPvrtc4Bpp ? 2 : 0;
    return (
      Math.max(leastBlocks, Math.ceil(width / blockWidth)) *
      Math.max(leastBlocks, Math.ceil(height / blockHeight)) *
      bytes
    );
  }
}

function blockOf(format: SurfaceFormat): Block {
  const astc = astcBlocks[format - SurfaceFormat.RgbaAstc4x4];
  return astc ? [...astc, 16] : (blocks[format] ?? [1, 1, 0]);
}
