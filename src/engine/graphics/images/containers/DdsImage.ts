import { NotSupportedException } from '#core/errors';
import type { MemoryStream } from '../../../content/streams';
import { SurfaceFormat } from '../../enums';
import { MipmapArray } from '../../textures/MipmapArray';
import { Image } from '../Image';
import { ContainerHeader, copyBytes, describeLevels, levelSize, readInt } from './levels';

const mipCountFlag = 0x20000;
/** The keys are the FourCC codes "DXT1", "DXT3" and "DXT5". */
const formats: Readonly<Record<number, SurfaceFormat>> = {
  0x31545844: SurfaceFormat.RgbS3tcDxt1,
  0x33545844: SurfaceFormat.RgbaS3tcDxt3,
  0x35545844: SurfaceFormat.RgbaS3tcDxt5,
};
const header = /* @__PURE__ */ new ContainerHeader();

export class DdsImage extends Image {
  constructor(stream: MemoryStream) {
    const { format, length, mipmapCount } = DdsImage.getHeader(stream);
    const levels = describeLevels(format, header, mipmapCount);
    let next = length + 4;
    const data = levels.map((level) => {
      const blocks = copyBytes(stream.bytes, next, levelSize(format, level));
      next += blocks.length;
      return [blocks];
    });
    super(format, MipmapArray.create(levels, data), false);
  }

  static getHeader({ bytes }: MemoryStream): ContainerHeader {
    const fourCC = readInt(bytes, 84);
    const format = formats[fourCC];
    if (!format) throw new NotSupportedException(`Not supported DDS format with code ${fourCC}`);
    header.format = format;
    header.length = readInt(bytes, 4);
    header.height = readInt(bytes, 12);
    header.width = readInt(bytes, 16);
    header.mipmapCount = readInt(bytes, 8) & mipCountFlag ? Math.max(1, readInt(bytes, 28)) : 1;
    header.blockBytes = format === SurfaceFormat.RgbS3tcDxt1 ? 8 : 16;
    header.mipmap0Size = levelSize(format, header);
    return header;
  }
}
