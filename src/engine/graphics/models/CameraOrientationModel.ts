import { Matrix4D } from '../math/Matrix4D';
import { Vector3D } from '../math/Vector3D';
import type { CameraModel } from './CameraModel';

const scratch = new Vector3D();

/** Makes a camera turn with its node. */
export class CameraOrientationModel {
  /** The point of the node's own space that the camera looks at. */
  readonly direction = new Vector3D(0, 0, -1);
  dirty = true;

  constructor(readonly cameraModel: CameraModel) {}

  calculate() {
    const { transformModel, up, target } = this.cameraModel;
    if (!this.dirty && !transformModel.worldDirty) return;
    this.write(up, Matrix4D.rotate(Vector3D.UP, transformModel.worldMatrix, scratch));
    this.write(target, Matrix4D.transform(this.direction, transformModel.worldMatrix, scratch));
    this.dirty = false;
  }

  private write(cameraVector: Vector3D, value: Vector3D) {
    if (cameraVector.equals(value)) return;
    cameraVector.copyFrom(value);
    this.cameraModel.dirty = true;
  }
}
