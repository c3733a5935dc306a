import type { Matrix2D } from './Matrix2D';
import { Quaternion } from './Quaternion';
import { Vector3D } from './Vector3D';

type Operand = Readonly<Matrix4D>;
type Vector = Readonly<Vector3D>;

/**
 * Fields are named row first: `m23` is row 2, column 3. Points are row vectors, so the translation stands in row 4 and
 * "A, then B" is the product A·B. A result may be one of the operands.
 */
export class Matrix4D {
  static readonly IDENTITY: Operand = new Matrix4D();

  m11 = 1;
  m12 = 0;
  m13 = 0;
  m14 = 0;
  m21 = 0;
  m22 = 1;
  m23 = 0;
  m24 = 0;
  m31 = 0;
  m32 = 0;
  m33 = 1;
  m34 = 0;
  m41 = 0;
  m42 = 0;
  m43 = 0;
  m44 = 1;

  // oxfmt-ignore
  constructor(
    m11 = 1, m12 = 0, m13 = 0, m14 = 0,
    m21 = 0, m22 = 1, m23 = 0, m24 = 0,
    m31 = 0, m32 = 0, m33 = 1, m34 = 0,
    m41 = 0, m42 = 0, m43 = 0, m44 = 1,
  ) {
    this.set(m11, m12, m13, m14, m21, m22, m23, m24, m31, m32, m33, m34, m41, m42, m43, m44);
  }

  // oxfmt-ignore
  set(
    m11: number, m12: number, m13: number, m14: number,
    m21: number, m22: number, m23: number, m24: number,
    m31: number, m32: number, m33: number, m34: number,
    m41: number, m42: number, m43: number, m44: number,
  ) {
    this.m11 = m11; this.m12 = m12; this.m13 = m13; this.m14 = m14;
    this.m21 = m21; this.m22 = m22; this.m23 = m23; this.m24 = m24;
    this.m31 = m31; this.m32 = m32; this.m33 = m33; this.m34 = m34;
    this.m41 = m41; this.m42 = m42; this.m43 = m43; this.m44 = m44;
    return this;
  }

  // oxfmt-ignore
  copyFrom(m: Operand) {
    return this.set(
      m.m11, m.m12, m.m13, m.m14,
      m.m21, m.m22, m.m23, m.m24,
      m.m31, m.m32, m.m33, m.m34,
      m.m41, m.m42, m.m43, m.m44,
    );
  }

  clone() {
    return new Matrix4D().copyFrom(this);
  }

  // oxfmt-ignore
  equals(m: Operand) {
    return (
      this.m11 === m.m11 && this.m12 === m.m12 && this.m13 === m.m13 && this.m14 === m.m14 &&
      this.m21 === m.m21 && this.m22 === m.m22 && this.m23 === m.m23 && this.m24 === m.m24 &&
      this.m31 === m.m31 && this.m32 === m.m32 && this.m33 === m.m33 && this.m34 === m.m34 &&
      this.m41 === m.m41 && this.m42 === m.m42 && this.m43 === m.m43 && this.m44 === m.m44
    );
  }

  /** Writes the sixteen values row by row, or else column by column. */
  copyRawDataTo<T extends Record<number, number>>(array: T, offset = 0, rowOrder = true) {
    const step = rowOrder ? 1 : 4;
    const rowStep = rowOrder ? 4 : 1;
    writeRow(array, offset, step, this.m11, this.m12, this.m13, this.m14);
    writeRow(array, offset + rowStep, step, this.m21, this.m22, this.m23, this.m24);
    writeRow(array, offset + 2 * rowStep, step, this.m31, this.m32, this.m33, this.m34);
    writeRow(array, offset + 3 * rowStep, step, this.m41, this.m42, this.m43, this.m44);
    return array;
  }

  static multiply(a: Operand, b: Operand, result = new Matrix4D()) {
    return result.set(
      a.m11 * b.m11 + a.m12 * b.m21 + a.m13 * b.m31 + a.m14 * b.m41,
      a.m11 * b.m12 + a.m12 * b.m22 + a.m13 * b.m32 + a.m14 * b.m42,
      a.m11 * b.m13 + a.m12 * b.m23 + a.m13 * b.m33 + a.m14 * b.m43,
      a.m11 * b.m14 + a.m12 * b.m24 + a.m13 * b.m34 + a.m14 * b.m44,
      a.m21 * b.m11 + a.m22 * b.m21 + a.m23 * b.m31 + a.m24 * b.m41,
      a.m21 * b.m12 + a.m22 * b.m22 + a.m23 * b.m32 + a.m24 * b.m42,
      a.m21 * b.m13 + a.m22 * b.m23 + a.m23 * b.m33 + a.m24 * b.m43,
      a.m21 * b.m14 + a.m22 * b.m24 + a.m23 * b.m34 + a.m24 * b.m44,
      a.m31 * b.m11 + a.m32 * b.m21 + a.m33 * b.m31 + a.m34 * b.m41,
      a.m31 * b.m12 + a.m32 * b.m22 + a.m33 * b.m32 + a.m34 * b.m42,
      a.m31 * b.m13 + a.m32 * b.m23 + a.m33 * b.m33 + a.m34 * b.m43,
      a.m31 * b.m14 + a.m32 * b.m24 + a.m33 * b.m34 + a.m34 * b.m44,
      a.m41 * b.m11 + a.m42 * b.m21 + a.m43 * b.m31 + a.m44 * b.m41,
      a.m41 * b.m12 + a.m42 * b.m22 + a.m43 * b.m32 + a.m44 * b.m42,
      a.m41 * b.m13 + a.m42 * b.m23 + a.m43 * b.m33 + a.m44 * b.m43,
      a.m41 * b.m14 + a.m42 * b.m24 + a.m43 * b.m34 + a.m44 * b.m44,
    );
  }

  /** The 2-D transform, then the matrix. */
  // oxfmt-ignore
  static multiply2X4({ a, b, c, d }: Readonly<Matrix2D>, m: Operand, result = new Matrix4D()) {
    return result.set(
      a * m.m11 + c * m.m21, a * m.m12 + c * m.m22, a * m.m13 + c * m.m23, a * m.m14 + c * m.m24,
      b * m.m11 + d * m.m21, b * m.m12 + d * m.m22, b * m.m13 + d * m.m23, b * m.m14 + d * m.m24,
      m.m31, m.m32, m.m33, m.m34,
      m.m41, m.m42, m.m43, m.m44,
    );
  }

  static determinant(m: Operand) {
    return (
      (m.m11 * m.m22 - m.m12 * m.m21) * (m.m33 * m.m44 - m.m34 * m.m43) -
      (m.m11 * m.m23 - m.m13 * m.m21) * (m.m32 * m.m44 - m.m34 * m.m42) +
      (m.m11 * m.m24 - m.m14 * m.m21) * (m.m32 * m.m43 - m.m33 * m.m42) +
      (m.m12 * m.m23 - m.m13 * m.m22) * (m.m31 * m.m44 - m.m34 * m.m41) -
      (m.m12 * m.m24 - m.m14 * m.m22) * (m.m31 * m.m43 - m.m33 * m.m41) +
      (m.m13 * m.m24 - m.m14 * m.m23) * (m.m31 * m.m42 - m.m32 * m.m41)
    );
  }

  /** A direction through the matrix: the translation is left out. */
  static rotate({ x, y, z }: Vector, m: Operand, result = new Vector3D()) {
    return result.set(
      x * m.m11 + y * m.m21 + z * m.m31,
      x * m.m12 + y * m.m22 + z * m.m32,
      x * m.m13 + y * m.m23 + z * m.m33,
    );
  }

  /** A point through the matrix. */
  static transform(point: Vector, m: Operand, result = new Vector3D()) {
    const { x, y, z } = Matrix4D.rotate(point, m, result);
    return result.set(x + m.m41, y + m.m42, z + m.m43);
  }

  /** False when a scale is 0: no rotation can be told then. A mirror image gets three negative scales. */
  static decompose(m: Operand, scale: Vector3D, rotation: Quaternion, translation: Vector3D) {
    translation.set(m.m41, m.m42, m.m43);
    const sign = Matrix4D.determinant(m) < 0 ? -1 : 1;
    const { x, y, z } = scale.set(
      sign * Math.hypot(m.m11, m.m12, m.m13),
      sign * Math.hypot(m.m21, m.m22, m.m23),
      sign * Math.hypot(m.m31, m.m32, m.m33),
    );
    if (x === 0 || y === 0 || z === 0) {
      rotation.copyFrom(Quaternion.IDENTITY);
      return false;
    }
    Quaternion.createFromRotationMatrix(
      Matrix4D.multiply(Matrix4D.createScale(right.set(1 / x, 1 / y, 1 / z), scratch), m, scratch),
      rotation,
    );
    return true;
  }

  static createScale({ x, y, z }: Vector, result = new Matrix4D()) {
    return result.set(x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1);
  }

  static createTranslation({ x, y, z }: Vector, result = new Matrix4D()) {
    return result.set(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, z, 1);
  }

  /** The axis must have length 1; the angle is in radians. */
  // oxfmt-ignore
  static createFromAxisAngle({ x, y, z }: Vector, angle: number, result = new Matrix4D()) {
    const sin = Math.sin(angle);
    const cos = Math.cos(angle);
    const rest = 1 - cos;
    return result.set(
      rest * x * x + cos, rest * x * y + sin * z, rest * x * z - sin * y, 0,
      rest * x * y - sin * z, rest * y * y + cos, rest * y * z + sin * x, 0,
      rest * x * z + sin * y, rest * y * z - sin * x, rest * z * z + cos, 0,
      0, 0, 0, 1,
    );
  }

  /** The view matrix. Its y axis points against `up`, as y grows downwards everywhere in the engine. */
  // oxfmt-ignore
  static createLookAt(eye: Vector, target: Vector, up: Vector, result = new Matrix4D()) {
    Vector3D.normalize(Vector3D.subtract(eye, target, back), back);
    Vector3D.normalize(Vector3D.cross(up, back, right), right);
    Vector3D.cross(right, back, down);
    return result.set(
      right.x, down.x, back.x, 0,
      right.y, down.y, back.y, 0,
      right.z, down.z, back.z, 0,
      -Vector3D.dot(right, eye), -Vector3D.dot(down, eye), -Vector3D.dot(back, eye), 1,
    );
  }

  static createOrthogonal(left: number, right: number, bottom: number, top: number, result = new Matrix4D()) {
    return Matrix4D.createOrthogonalFarNear(left, right, bottom, top, -1, 1, result);
  }

  // oxfmt-ignore
  static createOrthogonalFarNear(
    left: number, right: number, bottom: number, top: number, near: number, far: number, result = new Matrix4D(),
  ) {
    return result.set(
      2 / (right - left), 0, 0, 0,
      0, 2 / (top - bottom), 0, 0,
      0, 0, 2 / (near - far), 0,
      (left + right) / (left - right), (top + bottom) / (bottom - top), (near + far) / (near - far), 1,
    );
  }

  /** The four sides are those of the near plane; the eye looks down the negative z axis. */
  // oxfmt-ignore
  static createPerspective(
    left: number, right: number, bottom: number, top: number, near: number, far: number, result = new Matrix4D(),
  ) {
    return result.set(
      (2 * near) / (right - left), 0, 0, 0,
      0, (2 * near) / (top - bottom), 0, 0,
      (left + right) / (right - left), (top + bottom) / (top - bottom), (near + far) / (near - far), -1,
      0, 0, (2 * near * far) / (near - far), 0,
    );
  }

  /** The field of view is the upright angle in radians. */
  static createPerspectiveFieldOfView(
    fieldOfView: number,
    aspect: number,
    near: number,
    far: number,
    result = new Matrix4D(),
  ) {
    const top = near * Math.tan(fieldOfView / 2);
    return Matrix4D.createPerspective(-top * aspect, top * aspect, -top, top, near, far, result);
  }
}

const scratch = new Matrix4D();
const right = new Vector3D();
const down = new Vector3D();
const back = new Vector3D();

function writeRow(
  array: Record<number, number>,
  start: number,
  step: number,
  x: number,
  y: number,
  z: number,
  w: number,
) {
  array[start] = x;
  array[start + step] = y;
  array[start + 2 * step] = z;
  array[start + 3 * step] = w;
}
