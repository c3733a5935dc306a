import type { IGraphicsDevice } from '../IGraphicsDevice';
import { Gl } from '../webgl/Gl';
import { Texture } from './Texture';

/** Six faces, in the order +X, −X, +Y, −Y, +Z, −Z. */
export class TextureCube extends Texture {
  constructor(device: IGraphicsDevice) {
    super(device, Gl.TEXTURE_CUBE_MAP, Gl.TEXTURE_CUBE_MAP_POSITIVE_X, 6);
  }
}
