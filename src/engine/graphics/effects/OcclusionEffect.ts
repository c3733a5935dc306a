import type { IDeviceContext } from '../IDeviceContext';
import type { IPoint, Vector2D } from '../math/Vector2D';
import { OcclusionParameters } from '../programs/programData';
import { ProgramSamplers, ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Measures how far the rays of a light come in the occluder, which is the context's second texture. */
export class OcclusionEffect extends Effect {
  static override readonly INT_TYPE = effectKinds.occlusionIntType;
  static override readonly INTERFACE_MASK = effectKinds.occlusionInterface;

  private readonly parameters = new OcclusionParameters();

  get center(): Vector2D {
    return this.parameters.center.clone();
  }

  set center(center: IPoint) {
    this.parameters.center.copyFrom(center);
  }

  get edge() {
    return this.parameters.edge;
  }

  set edge(edge: number) {
    this.parameters.edge = edge;
  }

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    const occluderDefines = this.textureDefines(context, ProgramSamplers.TEXTURE_2_SAMPLER);
    const program = this.getProgram(ProgramType.OCCLUSION, occluderDefines | defines, userDefines);
    if (program) context.setData(program, this.parameters);
    return program;
  }

  equals(other: Effect): boolean {
    return other instanceof OcclusionEffect && other.parameters.equals(this.parameters);
  }
}
