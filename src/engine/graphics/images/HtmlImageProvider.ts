import { ContentException } from '../../content/ContentException';
import { ResourceStream, type Stream } from '../../content/streams';
import { BrowserUtils } from '../../platform/web/BrowserUtils';
import { ScaleOption } from '../enums';
import type { ISize } from '../math/Size';
import { sizeOfSource } from '../textures/HtmlTexture2D';
import type { ImageOption } from '../textures/ImageOption';
import type { IImageProvider } from './IImageProvider';
import { HtmlImage, type Image } from './Image';

type Picture = HTMLImageElement | HTMLCanvasElement | ImageData;

export class HtmlImageProvider implements IImageProvider {
  decodeEx(stream: Stream, options: ImageOption): Image {
    const picture: unknown = stream instanceof ResourceStream && stream.resource;
    if (!picture || typeof picture !== 'object') throw new ContentException('The file holds no picture of the page');
    return this.decodeFromImageElement(picture as Picture, options);
  }
  decodeFromImageElement(picture: Picture, options: ImageOption): Image {
    const size = sizeOfSource(picture);
    if (!size.width || !size.height) throw new ContentException('The picture is empty');
    return new HtmlImage(options.scale & ScaleOption.Resize ? resize(picture, wantedSize(size, options)) : picture);
  }
}

function wantedSize({ width, height }: ISize, { scale, outSize }: ImageOption): ISize {
  if (!(scale & ScaleOption.KeepAspectRatio)) return outSize;
  const fit = Math.min(outSize.width / width, outSize.height / height);
  return { width: Math.trunc(width * fit), height: Math.trunc(height * fit) };
}

/** Gives the pixels, since the canvases are everybody's. */
function resize(picture: Picture, { width, height }: ISize): ImageData {
  const drawable = 'data' in picture ? putOnCanvas(picture) : picture;
  const pen = Object.assign(BrowserUtils.DRAW_CANVAS_2, { width, height }).getContext('2d')!;
  pen.drawImage(drawable, 0, 0, width, height);
  return pen.getImageData(0, 0, width, height);
}

function putOnCanvas(pixels: ImageData) {
  const canvas = Object.assign(BrowserUtils.DRAW_CANVAS_1, { width: pixels.width, height: pixels.height });
  canvas.getContext('2d')!.putImageData(pixels, 0, 0);
  return canvas;
}
