import type { IDeviceContext } from '../IDeviceContext';
import type { ColorF } from '../math/ColorF';
import type { Vector3D } from '../math/Vector3D';
import { MultiLightParameters } from '../programs/programData';
import { Program3DDefines, ProgramType } from '../programs/programDefines';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Lights a 3-D mesh with up to five point lights and one from a direction. */
export class MultiLight extends Effect {
  static override readonly INT_TYPE = effectKinds.multiLightIntType;
  static override readonly INTERFACE_MASK = effectKinds.multiLightInterface;

  readonly parameters = new MultiLightParameters();
  /** The `Program3DDefines` of the lights that are set. */
  lightDefines = 0;

  /** Also switches all lights off. */
  setView(eyePosition: Readonly<Vector3D>, ambientColor: Readonly<ColorF>) {
    this.parameters.eyePosition.copyFrom(eyePosition);
    this.parameters.ambientColor.copyFrom(ambientColor);
    this.lightDefines = 0;
  }
  /** The lights count from 0. */
  setPointLight(index: number, position: Readonly<Vector3D>) {
    this.parameters.pointLights[index]!.copyFrom(position);
    this.lightDefines |= Program3DDefines.POINT_LIGHT_1 << index;
  }
  setDirection(direction: Readonly<Vector3D>) {
    this.parameters.direction.copyFrom(direction);
    this.lightDefines |= Program3DDefines.DIRECTION_LIGHT;
  }
  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    return this.beginProgram(
      context,
      ProgramType.MULTI_LIGHT,
      defines,
      this.lightDefines | userDefines,
      this.parameters,
    );
  }
  equals(other: Effect): boolean {
    return other === this;
  }
}
