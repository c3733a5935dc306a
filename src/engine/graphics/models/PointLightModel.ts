import { Vector3D } from '../math/Vector3D';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator3D } from './ModelsRegistrator3D';

export class PointLightModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator3D.defaultModelsRegistrator.pointLightModelIntType;

  /** This is a place in the world. */
  readonly position = new Vector3D();

  get intType() {
    return PointLightModel.INT_TYPE;
  }
}
