import { SurfaceFormat } from '../enums';
import type { ISize } from '../math/Size';
import { MipmapArray } from './MipmapArray';
import { Texture2D } from './Texture2D';

/** The size in pixels, which for elements is not their size on the page. */
export function sizeOfSource(source: TexImageSource): ISize {
  if ('videoWidth' in source) return { width: source.videoWidth, height: source.videoHeight };
  if ('naturalWidth' in source) return { width: source.naturalWidth, height: source.naturalHeight };
  if ('displayWidth' in source) return { width: source.displayWidth, height: source.displayHeight };
  return source;
}

/** A texture that shows a picture of the page: an image, a canvas, the present frame of a video. */
export class HtmlTexture2D extends Texture2D {
  /** Uploads the picture as it is now; the texture takes its size. */
  setSource(source: TexImageSource) {
    const { width, height } = sizeOfSource(source);
    const { hasMips } = this;
    const { immediateContext } = this.device;
    const format = this.format === SurfaceFormat.Unknown ? SurfaceFormat.Rgba8888 : this.format;
    if (width === this.width && height === this.height) immediateContext.setData(this, source, 0);
    else this.load(format, MipmapArray.make(format, width, height, source));
    if (hasMips) immediateContext.generateMips(this);
  }
}
