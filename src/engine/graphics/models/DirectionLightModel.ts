import { Vector3D } from '../math/Vector3D';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator3D } from './ModelsRegistrator3D';

export class DirectionLightModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator3D.defaultModelsRegistrator.directionLightModelIntType;

  /** This is a direction in the world. */
  readonly direction = new Vector3D(0, 0, -1);

  get intType() {
    return DirectionLightModel.INT_TYPE;
  }
}
