import { TextureFunction } from '../enums';
import type { IDeviceContext } from '../IDeviceContext';
import { DefaultDefines, ProgramDefines } from '../programs/programDefines';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Multiplies the texture with the node's colour, or adds that colour. */
export class VertexColor extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.vertexColorIntType;
  static override readonly INTERFACE_MASK = effectKinds.vertexColorInterface;

  textureFunction = TextureFunction.Modulate;

  prepare() {
    return this.textureFunction === TextureFunction.Add ? DefaultDefines.ADD : DefaultDefines.MODULATE;
  }

  override begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return super.begin(context, defines | ProgramDefines.COLORING, userDefines);
  }

  equals(other: Effect): boolean {
    return other instanceof VertexColor && other.textureFunction === this.textureFunction;
  }
}
