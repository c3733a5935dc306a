import { Vector3D } from './Vector3D';

type Operand = Readonly<Matrix3D>;

const first = new Vector3D();
const second = new Vector3D();
const third = new Vector3D();

/** Fields are named row first: `m23` is row 2, column 3. */
export class Matrix3D {
  m11 = 1;
  m12 = 0;
  m13 = 0;
  m21 = 0;
  m22 = 1;
  m23 = 0;
  m31 = 0;
  m32 = 0;
  m33 = 1;

  constructor(m11 = 1, m12 = 0, m13 = 0, m21 = 0, m22 = 1, m23 = 0, m31 = 0, m32 = 0, m33 = 1) {
    this.set(m11, m12, m13, m21, m22, m23, m31, m32, m33);
  }

  // oxfmt-ignore
  set(
    m11: number, m12: number, m13: number,
    m21: number, m22: number, m23: number,
    m31: number, m32: number, m33: number,
  ) {
    this.m11 = m11; this.m12 = m12; this.m13 = m13;
    this.m21 = m21; this.m22 = m22; this.m23 = m23;
    this.m31 = m31; this.m32 = m32; this.m33 = m33;
    return this;
  }

  // oxfmt-ignore
  copyFrom(m: Operand) {
    return this.set(m.m11, m.m12, m.m13, m.m21, m.m22, m.m23, m.m31, m.m32, m.m33);
  }

  // oxfmt-ignore
  static multiply(a: Operand, b: Operand, result = new Matrix3D()) {
    return result.set(
      a.m11 * b.m11 + a.m12 * b.m21 + a.m13 * b.m31,
      a.m11 * b.m12 + a.m12 * b.m22 + a.m13 * b.m32,
      a.m11 * b.m13 + a.m12 * b.m23 + a.m13 * b.m33,
      a.m21 * b.m11 + a.m22 * b.m21 + a.m23 * b.m31,
      a.m21 * b.m12 + a.m22 * b.m22 + a.m23 * b.m32,
      a.m21 * b.m13 + a.m22 * b.m23 + a.m23 * b.m33,
      a.m31 * b.m11 + a.m32 * b.m21 + a.m33 * b.m31,
      a.m31 * b.m12 + a.m32 * b.m22 + a.m33 * b.m32,
      a.m31 * b.m13 + a.m32 * b.m23 + a.m33 * b.m33,
    );
  }

  /** The factors with which the columns add up to the right side, by Cramer's rule; zeros for a singular matrix. */
  static solve33(matrix: Operand, rightSide: Readonly<Vector3D>, result = new Vector3D()) {
    const factor = readColumns(matrix);
    return result.set(
      factor * Vector3D.volume(rightSide, second, third),
      factor * Vector3D.volume(first, rightSide, third),
      factor * Vector3D.volume(first, second, rightSide),
    );
  }

  /** The inverse of a symmetric matrix; zeros for a singular one. */
  static getSymInverse33(matrix: Operand, result = new Matrix3D()) {
    const factor = readColumns(matrix);
    const { m11, m12, m13, m22, m23, m33 } = matrix;
    const xx = factor * (m22 * m33 - m23 * m23);
    const yy = factor * (m11 * m33 - m13 * m13);
    const zz = factor * (m11 * m22 - m12 * m12);
    const xy = factor * (m13 * m23 - m12 * m33);
    const xz = factor * (m12 * m23 - m13 * m22);
    const yz = factor * (m13 * m12 - m11 * m23);
    return result.set(xx, xy, xz, xy, yy, yz, xz, yz, zz);
  }
}

/** Fills the three column vectors and gives 1 / determinant, or 0 where there is none. */
function readColumns(matrix: Operand) {
  first.set(matrix.m11, matrix.m21, matrix.m31);
  second.set(matrix.m12, matrix.m22, matrix.m32);
  third.set(matrix.m13, matrix.m23, matrix.m33);
  const determinant = Vector3D.volume(first, second, third);
  return determinant === 0 ? 0 : 1 / determinant;
}
