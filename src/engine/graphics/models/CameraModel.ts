import { MathHelper } from '../math/MathHelper';
import { Matrix4D } from '../math/Matrix4D';
import { Vector3D } from '../math/Vector3D';
import type { Transform3DModel } from './Transform3DModel';

/** A camera at the place of its node. Whoever changes one of its values sets `dirty`. */
export class CameraModel {
  readonly projection = new Matrix4D();
  readonly view = new Matrix4D();
  readonly worldPosition = new Vector3D();
  aspect = 1;
  near = 0;
  far = 0;
  /** The upright field of view in degrees. */
  fov = 0;
  readonly up = Vector3D.UP.clone();
  readonly target = new Vector3D();
  dirty = true;

  constructor(readonly transformModel: Transform3DModel) {}

  calculate() {
    if (!this.dirty && !this.transformModel.worldDirty) return;
    this.dirty = false;
    Matrix4D.transform(Vector3D.ZERO, this.transformModel.worldMatrix, this.worldPosition);
    Matrix4D.createLookAt(this.worldPosition, this.target, this.up, this.view);
    if (this.fov <= 0 || this.near <= 0 || this.far <= this.near) return; // not set up yet
    Matrix4D.createPerspectiveFieldOfView(
      MathHelper.toRadians(this.fov),
      this.aspect,
      this.near,
      this.far,
      this.projection,
    );
  }
}
