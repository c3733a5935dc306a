import { DefaultDefines } from '../programs/programDefines';
import { effectKinds } from './EffectRegistrator';
import { MapEffect } from './MapEffect';

/** Shifts the texture coordinates by (map + `smoothStep`) × `factor`. */
export class Displacement extends MapEffect {
  static override readonly INT_TYPE = effectKinds.displacementIntType;
  static override readonly INTERFACE_MASK = effectKinds.displacementInterface;

  factor = 1;
  smoothStep = 0;
  protected readonly userDefine = DefaultDefines.DISPLACEMENT;
  private sampler = this.renderSupport.samplerStatesManager.linearClamp;

  override get samplerState() {
    return this.sampler;
  }
}
