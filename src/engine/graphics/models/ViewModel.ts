import { ColorF } from '../math/ColorF';
import { Matrix2D } from '../math/Matrix2D';
import { Matrix4D } from '../math/Matrix4D';
import { AbstractModel } from './AbstractModel';
import type { CameraModel } from './CameraModel';
import { ModelsRegistrator3D } from './ModelsRegistrator3D';

/** How a 3-D scene is seen inside the flat one. */
export class ViewModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator3D.defaultModelsRegistrator.viewModelIntType;

  readonly transform = Matrix2D.IDENTITY.clone();
  readonly ambientColor = new ColorF();
  cameraModel: CameraModel | undefined;

  get intType() {
    return ViewModel.INT_TYPE;
  }

  /** The camera's view, then the 2-D transform, then the camera's projection. */
  calculateProjection(result: Matrix4D) {
    Matrix4D.multiply2X4(this.transform, this.cameraModel?.projection ?? Matrix4D.IDENTITY, result);
    return Matrix4D.multiply(this.cameraModel?.view ?? Matrix4D.IDENTITY, result, result);
  }
}
