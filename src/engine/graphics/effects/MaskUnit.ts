import { Matrix2D } from '../math/Matrix2D';
import { Transform2D } from '../math/Transform2D';
import { MaskUnitParameters } from '../programs/programData';
import { ProgramDefines } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';

/** A texture with a place in the world, where one texel is one unit of its transform. */
export class MaskUnit {
  readonly parameters = new MaskUnitParameters();
  texture: Texture2D | undefined;
  worldTransform = Transform2D.IDENTITY;

  set(texture: Texture2D | undefined, worldTransform = Transform2D.IDENTITY) {
    this.texture = texture;
    this.worldTransform = worldTransform;
  }

  /** Fills the parameters. They turn a render target upright, unless the shader does that for this unit. */
  calculate(texture: Texture2D, isFlippedByShader = false) {
    const { position, origin, transform, textureInverseDimension } = this.parameters;
    position.copyFrom(this.worldTransform.position);
    origin.copyFrom(this.worldTransform.origin);
    if (!Matrix2D.invert(this.worldTransform.transform, transform)) transform.set(0, 0, 0, 0);
    textureInverseDimension.set(1 / texture.width, 1 / texture.height);
    if (isFlippedByShader || !(texture.programDefines & ProgramDefines.RENDERTARGET)) return;
    origin.y -= texture.height;
    textureInverseDimension.y *= -1;
  }

  equals(other: MaskUnit) {
    return this.texture === other.texture && this.worldTransform.equals(other.worldTransform);
  }
}
