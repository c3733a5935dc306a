import type { IDeviceContext } from '../IDeviceContext';
import { createHueTransform, FLASH_SPACE, YIQ_SPACE, YPBPR_SPACE } from '../math/colorTransforms';
import { ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

export class Hue extends Effect {
  static override readonly INT_TYPE = effectKinds.hueIntType;
  static override readonly INTERFACE_MASK = effectKinds.hueInterface;

  /** This is in degrees. */
  hueAngle = 0;

  static createHueTransformYiqColorSpace(
    angle: number,
    chroma: number,
    scale: number,
    result: number[] | Float32Array,
  ) {
    createHueTransform(YIQ_SPACE, angle, chroma, scale, result);
  }

  static createHueTransformYPbPrColorSpace(
    angle: number,
    chroma: number,
    scale: number,
    result: number[] | Float32Array,
  ) {
    createHueTransform(YPBPR_SPACE, angle, chroma, scale, result);
  }

  static createHueTransformFlashColorSpace(
    angle: number,
    chroma: number,
    scale: number,
    result: number[] | Float32Array,
  ) {
    createHueTransform(FLASH_SPACE, angle, chroma, scale, result);
  }

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(context, ProgramType.HUE, defines, userDefines, this.hueAngle);
  }

  equals(other: Effect): boolean {
    return other instanceof Hue && other.hueAngle === this.hueAngle;
  }
}
