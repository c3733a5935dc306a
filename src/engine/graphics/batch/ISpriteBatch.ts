import type { Transform2D } from '../math/Transform2D';
import type { Texture2D } from '../textures/Texture2D';
import type { IQuad } from './Quad';

export interface ISpriteBatch {
  /** Without a texture the quad is filled with the colour. */
  draw(texture: Texture2D | undefined, quad: IQuad, worldTransform: Transform2D, worldColor: number): void;
}
