import type { IDeviceContext } from '../IDeviceContext';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** The texture times the node's colour. */
export class NullEffect extends Effect {
  static override readonly INT_TYPE = effectKinds.nullIntType;
  static override readonly INTERFACE_MASK = effectKinds.nullInterface;

  override get isPlain() {
    return true;
  }

  begin(context: IDeviceContext, defines = 0) {
    return this.renderSupport.getDefaultProgram(this.textureDefines(context) | defines);
  }

  equals(other: Effect) {
    return other instanceof NullEffect;
  }
}
