import type { IDeviceContext } from '../IDeviceContext';
import { Vector2D } from '../math/Vector2D';
import { DefaultDefines, ProgramSamplers } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** A video frame in three planes, or four with alpha: the drawn texture is the luma. */
export class YuvConversion extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.yuvIntType;
  static override readonly INTERFACE_MASK = effectKinds.yuvInterface;

  /** The blue difference. */
  uTexture: Texture2D | undefined;
  /** The red difference. */
  vTexture: Texture2D | undefined;
  alphaTexture: Texture2D | undefined;
  /** `texFix` scales the luma's coordinates to the chroma's, whose planes may be padded differently. */
  readonly parameters = { texFix: new Vector2D(1, 1) };

  override get data() {
    return this.parameters;
  }

  prepare(context: IDeviceContext) {
    if (!this.uTexture || !this.vTexture) return 0;
    // Crosswise: the shader reads the blue difference from `us_V`.
    this.requestTexture(context, ProgramSamplers.V_SAMPLER, this.uTexture);
    this.requestTexture(context, ProgramSamplers.U_SAMPLER, this.vTexture);
    if (!this.alphaTexture) return DefaultDefines.YUVTEXTURING;
    this.requestTexture(context, ProgramSamplers.ALPHA_SAMPLER, this.alphaTexture);
    return DefaultDefines.YUVTEXTURING | DefaultDefines.YUVALPHA;
  }

  equals(other: Effect): boolean {
    return (
      other instanceof YuvConversion &&
      other.uTexture === this.uTexture &&
      other.vTexture === this.vTexture &&
      other.alphaTexture === this.alphaTexture &&
      other.parameters.texFix.equals(this.parameters.texFix)
    );
  }
}
