import { MathHelper } from '../math/MathHelper';
import { Matrix4D } from '../math/Matrix4D';
import { Vector3D } from '../math/Vector3D';
import { DirtyFlags } from './WorldColorModel';

const axes = { x: new Vector3D(1, 0, 0), y: new Vector3D(0, 1, 0), z: new Vector3D(0, 0, 1) };
const matrix = new Matrix4D();
const step = new Matrix4D();
const shift = new Vector3D();

/** Where a 3-D node stands: about its origin it is scaled, turned about x, y and z (degrees), and then moved. */
export class Transform3DModel {
  readonly position = new Vector3D();
  readonly origin = new Vector3D();
  readonly scale = Vector3D.ONE.clone();
  readonly angle = new Vector3D();
  readonly worldMatrix = new Matrix4D();
  /** Not 0 when the last calculation changed the world matrix. */
  worldDirty = DirtyFlags.NONE;

  calculateWorldParams(parent?: Transform3DModel) {
    Matrix4D.createTranslation(Vector3D.scale(this.origin, -1, shift), matrix);
    append(Matrix4D.createScale(this.scale, step));
    append(Matrix4D.createFromAxisAngle(axes.x, MathHelper.toRadians(this.angle.x), step));
    append(Matrix4D.createFromAxisAngle(axes.y, MathHelper.toRadians(this.angle.y), step));
    append(Matrix4D.createFromAxisAngle(axes.z, MathHelper.toRadians(this.angle.z), step));
    append(Matrix4D.createTranslation(this.position, step));
    if (parent) append(parent.worldMatrix);
    this.worldDirty = matrix.equals(this.worldMatrix) ? DirtyFlags.NONE : DirtyFlags.GENERAL;
    this.worldMatrix.copyFrom(matrix);
  }
}

function append(next: Matrix4D) {
  Matrix4D.multiply(matrix, next, matrix);
}
