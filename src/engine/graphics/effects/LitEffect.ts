import type { IDeviceContext } from '../IDeviceContext';
import type { Matrix4D } from '../math/Matrix4D';
import type { Material } from '../meshes/Material';
import type { LitMeshParameters } from '../programs/programData';
import type { Texture } from '../textures/Texture';
import { Effect } from './Effect';

/** Lights 3-D meshes, each with its own place and material. */
export abstract class LitEffect extends Effect {
  abstract readonly parameters: LitMeshParameters;
  protected material: Material | undefined;

  /** Call it before each mesh is drawn. Its diffuse texture is the texture of the draw. */
  setMesh(world: Readonly<Matrix4D>, material: Material) {
    this.material = material;
    this.parameters.world.copyFrom(world);
    this.parameters.material = material.parameters;
  }

  equals(other: Effect): boolean {
    return other === this;
  }

  /** Gives the defines that switch the map on, or none when the material lacks it. */
  protected requestMap(context: IDeviceContext, unit: number, map: Texture | undefined, defines: number) {
    if (!map) return 0;
    this.requestTexture(context, unit, map, this.material?.samplerState);
    return defines;
  }
}
