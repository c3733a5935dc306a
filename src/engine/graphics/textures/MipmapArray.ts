import { ArgumentException } from '#core/errors';
import { Description } from '../Description';
import type { SurfaceFormat } from '../enums';
import { LevelDescription } from './LevelDescription';

/** Raw bytes, which are uploaded as they are, or a picture of the page: an image, a canvas, a video. */
export type TextureData = ArrayBufferView | TexImageSource;

/** The levels of a texture. Copies share both lists. */
export class MipmapArray extends Description {
  descriptions: readonly LevelDescription[] = [];
  /** The data are ordered by level, then by face; a texture without contents has none. */
  data: readonly (readonly TextureData[])[] | undefined;

  static create(descriptions: readonly LevelDescription[], data?: readonly (readonly TextureData[])[]) {
    if (data && data.length !== descriptions.length) {
      throw new ArgumentException(
        `Arrays size must be equals descriptions.length=${descriptions.length}, data.length=${data.length}`,
      );
    }
    return new MipmapArray().copyFrom({ descriptions, data });
  }

  /** Makes an array of one level. */
  static make(format: SurfaceFormat, width: number, height: number, data?: TextureData) {
    return MipmapArray.create(LevelDescription.make(format, width, height, 1), data && [[data]]);
  }
}
