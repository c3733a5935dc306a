import type { IDeviceContext } from '../IDeviceContext';
import type { ColorF } from '../math/ColorF';
import type { Vector3D } from '../math/Vector3D';
import { MultiLightParameters } from '../programs/programData';
import { Program3DDefines, ProgramSamplers, ProgramType } from '../programs/programDefines';
import { effectKinds } from './EffectRegistrator';
import { LitEffect } from './LitEffect';

/** Lights a 3-D mesh with up to five point lights and one from a direction. */
export class MultiLight extends LitEffect {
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
    const ownDefines = this.lightDefines | this.requestMaterial(context);
    return this.beginProgram(context, ProgramType.MULTI_LIGHT, defines, ownDefines | userDefines, this.parameters);
  }

  /** Gives the defines that the material needs. */
  private requestMaterial(context: IDeviceContext) {
    const { material } = this;
    const { DIFFUSE_COLOR, AMBIENT_COLOR, SPECULAR, SPECULAR_COLOR } = Program3DDefines;
    const { NORMAL_MAP, SPECULAR_COLOR_MAP, REFLECTION_MAP, A_SAMPLER_CUBE } = Program3DDefines;
    return (
      DIFFUSE_COLOR |
      AMBIENT_COLOR |
      (this.parameters.material.shininess > 0 ? SPECULAR | SPECULAR_COLOR : 0) |
      this.requestMap(context, ProgramSamplers.TEXTURE_2_SAMPLER, material?.normalTexture, NORMAL_MAP) |
      this.requestMap(context, ProgramSamplers.TEXTURE_3_SAMPLER, material?.specularColorTexture, SPECULAR_COLOR_MAP) |
      this.requestMap(
        context,
        ProgramSamplers.ALPHA_SAMPLER,
        material?.reflectionTexture,
        REFLECTION_MAP | A_SAMPLER_CUBE,
      )
    );
  }
}
