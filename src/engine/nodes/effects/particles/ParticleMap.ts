import { SurfaceFormat } from '../../../graphics/enums';
import { HtmlImageProvider } from '../../../graphics/images/HtmlImageProvider';
import { HtmlImage } from '../../../graphics/images/Image';
import type { ColorF } from '../../../graphics/math/ColorF';
import type { IPoint } from '../../../graphics/math/Vector2D';
import type { Texture2D } from '../../../graphics/textures/Texture2D';

const channels = /* @__PURE__ */ new Float64Array(4);

/** The pixels of a colour mask or a turbulence map, where the script can read them. */
export class ParticleMap {
  private constructor(
    private readonly bytes: Uint8Array,
    private readonly width: number,
    private readonly height: number,
  ) {}

  /** Returns nothing for a texture that is compressed or has no contents. */
  static read(texture: Texture2D | undefined) {
    const bytes = texture && bytesOf(texture);
    return bytes && new ParticleMap(bytes, texture.width, texture.height);
  }

  /** The place counts from 0 to 1 across the map. */
  pick(place: IPoint, result: ColorF) {
    const { bytes, width, height } = this;
    const at = 4 * (Math.floor(place.y * height) * width + Math.floor(place.x * width));
    for (let channel = 0; channel < 4; channel++) channels[channel] = bytes[at + channel]! / 255;
    takeChannels(result);
  }

  /** Mixes the four pixels around a place, which counts pixels of the endlessly repeated map. */
  sample(place: IPoint, result: ColorF) {
    const { bytes, width, height } = this;
    const left = Math.floor(place.x);
    const top = Math.floor(place.y);
    channels.fill(0);
    for (let corner = 0; corner < 4; corner++) {
      const x = left + (corner & 1);
      const y = top + (corner >> 1);
      const weight = ((1 - Math.abs(place.x - x)) * (1 - Math.abs(place.y - y))) / 255;
      const at = 4 * (wrap(y | 0, height) * width + wrap(x | 0, width));
      for (let channel = 0; channel < 4; channel++) channels[channel]! += weight * bytes[at + channel]!;
    }
    takeChannels(result);
  }
}

function bytesOf({ picture, format }: Texture2D) {
  if (!picture) return undefined;
  if (ArrayBuffer.isView(picture)) {
    return format === SurfaceFormat.Rgba8888
      ? new Uint8Array(picture.buffer, picture.byteOffset, picture.byteLength)
      : undefined;
  }
  // A game without a page has no canvas to read a picture through.
  if (typeof document === 'undefined') return undefined;
  return new HtmlImageProvider().readPixels(new HtmlImage(picture))?.getData() as Uint8Array | undefined;
}

function takeChannels(color: ColorF) {
  color.r = channels[0]!;
  color.g = channels[1]!;
  color.b = channels[2]!;
  color.a = channels[3]!;
}

const wrap = (index: number, count: number) => ((index % count) + count) % count;
