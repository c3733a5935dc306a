import { Disposable } from '../../resources/Disposable';
import { SurfaceFormat } from '../enums';
import { sizeOfSource } from '../textures/HtmlTexture2D';
import { MipmapArray } from '../textures/MipmapArray';

/** A decoded picture, ready to become a texture. */
export class Image extends Disposable {
  constructor(
    private readonly format: SurfaceFormat,
    readonly mipmapArray: MipmapArray,
    readonly premultipliedAlpha: boolean,
  ) {
    super();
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
  /** For hit tests: the opacity, in the lowest byte. A picture whose bytes cannot be read counts as opaque. */
  getPixel(x: number, y: number): number {
    const data = this.getData();
    const isReadable = this.format === SurfaceFormat.Rgba8888 && data instanceof Uint8Array;
    return isReadable ? data[4 * (y * this.getWidth() + x) + 3]! : 255;
  }
  /** Of the largest level. */
  getData() {
    return this.mipmapArray.data?.[0]?.[0];
  }
}

/** A picture that the host has decoded. It is premultiplied as it is uploaded. */
export class HtmlImage extends Image {
  constructor(picture: TexImageSource) {
    const { width, height } = sizeOfSource(picture);
    super(SurfaceFormat.Rgba8888, MipmapArray.make(SurfaceFormat.Rgba8888, width, height, picture), true);
  }
}
