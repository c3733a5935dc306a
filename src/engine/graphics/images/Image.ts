import { ArgumentException } from '#core/errors';
import { Disposable } from '../../resources/Disposable';
import { SurfaceFormat } from '../enums';
import type { IRectangle } from '../math/RectangleBase';
import type { IPoint } from '../math/Vector2D';
import { sizeOfSource } from '../textures/HtmlTexture2D';
import { MipmapArray } from '../textures/MipmapArray';
import { SurfaceFormatTools } from '../textures/SurfaceFormatTools';
import { Blit } from './Blit';
import { DataBlock } from './DataBlock';

/** A decoded picture, ready to become a texture. */
export class Image extends Disposable {
  constructor(
    private readonly format: SurfaceFormat,
    readonly mipmapArray: MipmapArray,
    readonly premultipliedAlpha: boolean,
  ) {
    super();
  }

  /** Copies pixels between images of one format. False when none of them fall into both. */
  static blit(source: Image, sourceRect: IRectangle, destination: Image, place: IPoint): boolean {
    if (source.format !== destination.format) {
      throw new ArgumentException('Source and destination image format are different');
    }
    return Blit.copyBlock(source.toDataBlock(), sourceRect, destination.toDataBlock(), place);
  }

  getFormat() {
    return this.format;
  }

  getWidth() {
    return this.mipmapArray.descriptions[0]!.width;
  }

  getHeight() {
    return this.mipmapArray.descriptions[0]!.height;
  }

  /** Tells hit tests the opacity, in the lowest byte. A picture whose bytes cannot be read counts as opaque. */
  getPixel(x: number, y: number): number {
    const data = this.getData();
    const isReadable = this.format === SurfaceFormat.Rgba8888 && data instanceof Uint8Array;
    return isReadable ? data[y * this.mipmapArray.descriptions[0]!.pitch + 4 * x + 3]! : 255;
  }

  /** Returns the data of the largest level. */
  getData() {
    return this.mipmapArray.data?.[0]?.[0];
  }

  private toDataBlock() {
    const data = this.getData();
    if (!ArrayBuffer.isView(data) || SurfaceFormatTools.isCompressed(this.format)) {
      throw new ArgumentException('The image has no plain pixels');
    }
    const { width, height, pitch } = this.mipmapArray.descriptions[0]!;
    const bytes = new Uint8Array(data.buffer, data.byteOffset, data.byteLength);
    return new DataBlock(bytes, width, height, pitch, SurfaceFormatTools.getSurfaceSize(this.format, 1, 1));
  }
}

/** A picture that the host has decoded. It is premultiplied as it is uploaded. */
export class HtmlImage extends Image {
  constructor(picture: TexImageSource) {
    const { width, height } = sizeOfSource(picture);
    super(SurfaceFormat.Rgba8888, MipmapArray.make(SurfaceFormat.Rgba8888, width, height, picture), true);
  }
}
