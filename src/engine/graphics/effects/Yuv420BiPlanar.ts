import type { IDeviceContext } from '../IDeviceContext';
import { DefaultDefines, ProgramSamplers } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** A video frame in two planes: the drawn texture is the luma, `uvTexture` holds both colour differences. */
export class Yuv420BiPlanar extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.yuv420BiPlanarIntType;
  static override readonly INTERFACE_MASK = effectKinds.yuv420BiPlanarInterface;

  uvTexture: Texture2D | undefined;

  prepare(context: IDeviceContext) {
    context.textures[ProgramSamplers.TEXTURE_3_SAMPLER] = context.textures[ProgramSamplers.TEXTURE_1_SAMPLER];
    if (this.uvTexture) this.requestTexture(context, ProgramSamplers.U_SAMPLER, this.uvTexture);
    return DefaultDefines.YUVBIPLANARTEXTURING;
  }

  equals(other: Effect): boolean {
    return other instanceof Yuv420BiPlanar && other.uvTexture === this.uvTexture;
  }
}
