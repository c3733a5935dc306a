import { TextureFunction } from '../enums';
import type { IDeviceContext } from '../IDeviceContext';
import type { Matrix4D } from '../math/Matrix4D';
import { Vector3D } from '../math/Vector3D';
import { SingleLightParameters } from '../programs/programData';
import { ProgramSamplers, ProgramType, SingleLightDefines } from '../programs/programDefines';
import { LitEffect } from './LitEffect';

export enum LightKind {
  Direction,
  Point,
  Spot,
}

const xAxis = new Vector3D();
const yAxis = new Vector3D();
const zAxis = new Vector3D();

/** Lights a 3-D mesh with one coloured light that grows weaker with the distance, counted in the mesh's own units. */
export class SingleLight extends LitEffect {
  /** Its three vectors are written for each mesh, from those below. */
  readonly parameters = new SingleLightParameters();
  kind = LightKind.Direction;
  /** How the colours of the vertices meet the texture; without one they are used only where there is no texture. */
  textureFunction: TextureFunction | undefined;
  /** In the world, as are the next two. */
  readonly eyePosition = new Vector3D();
  readonly position = new Vector3D();
  /** It points towards the light; that of a spot is its axis. */
  readonly direction = new Vector3D(0, 0, 1);

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    const { parameters, material } = this;
    const { DIRLIGHT, SPECULAR, NORMALMAP, SPECULARCOLORMAP, ADD, MODULATE } = SingleLightDefines;
    pointToMesh(this.eyePosition, parameters.world, parameters.eyePosition);
    pointToMesh(this.position, parameters.world, parameters.position);
    directionToMesh(this.direction, parameters.world, parameters.direction);
    const ownDefines =
      (DIRLIGHT << this.kind) |
      (parameters.material.shininess > 0 ? SPECULAR : 0) |
      (this.textureFunction === TextureFunction.Add ? ADD : 0) |
      (this.textureFunction === TextureFunction.Modulate ? MODULATE : 0) |
      this.requestMap(context, ProgramSamplers.TEXTURE_2_SAMPLER, material?.normalTexture, NORMALMAP) |
      this.requestMap(context, ProgramSamplers.TEXTURE_3_SAMPLER, material?.specularColorTexture, SPECULARCOLORMAP);
    return this.beginProgram(context, ProgramType.SINGLE_LIGHT, defines, ownDefines | userDefines, parameters);
  }
}

function pointToMesh({ x, y, z }: Vector3D, world: Matrix4D, result: Vector3D) {
  directionToMesh(result.set(x - world.m41, y - world.m42, z - world.m43), world, result);
}

/** Splits a vector along the three axes of the mesh. */
function directionToMesh(vector: Vector3D, world: Matrix4D, result: Vector3D) {
  xAxis.set(world.m11, world.m12, world.m13);
  yAxis.set(world.m21, world.m22, world.m23);
  zAxis.set(world.m31, world.m32, world.m33);
  const whole = Vector3D.volume(xAxis, yAxis, zAxis) || 1;
  result.set(
    Vector3D.volume(vector, yAxis, zAxis) / whole,
    Vector3D.volume(xAxis, vector, zAxis) / whole,
    Vector3D.volume(xAxis, yAxis, vector) / whole,
  );
}
