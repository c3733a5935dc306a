import { MathHelper } from './MathHelper';
import { type IPoint, Vector2D } from './Vector2D';

type Operand = Readonly<Matrix2D>;

const fromAngle = new Vector2D();
const fromScale = new Vector2D();
const toAngle = new Vector2D();
const toScale = new Vector2D();

/** The linear part of a 2-D transform: x' = a·x + b·y, y' = c·x + d·y. Angles are radians, clockwise on the screen. */
export class Matrix2D {
  static readonly IDENTITY: Operand = new Matrix2D();

  a = 1;
  b = 0;
  c = 0;
  d = 1;

  constructor(a = 1, b = 0, c = 0, d = 1) {
    this.set(a, b, c, d);
  }

  get determinant() {
    return this.a * this.d - this.b * this.c;
  }

  set(a: number, b: number, c: number, d: number) {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    return this;
  }

  copyFrom(other: Operand) {
    return this.set(other.a, other.b, other.c, other.d);
  }

  clone() {
    return new Matrix2D(this.a, this.b, this.c, this.d);
  }

  equals(other: Operand) {
    return this.a === other.a && this.b === other.b && this.c === other.c && this.d === other.d;
  }

  /** `inner` acts first. */
  static multiply(outer: Operand, inner: Operand, result = new Matrix2D()) {
    return result.set(
      outer.a * inner.a + outer.b * inner.c,
      outer.a * inner.b + outer.b * inner.d,
      outer.c * inner.a + outer.d * inner.c,
      outer.c * inner.b + outer.d * inner.d,
    );
  }

  static multiplyVector(matrix: Operand, vector: IPoint, result = new Vector2D()) {
    return result.set(matrix.a * vector.x + matrix.b * vector.y, matrix.c * vector.x + matrix.d * vector.y);
  }

  /** Nothing for a matrix that flattens the plane; `result` then stays as it was. */
  static invert(matrix: Operand, result = new Matrix2D()) {
    const { a, b, c, d, determinant } = matrix;
    if (determinant === 0) return undefined;
    return result.set(d / determinant, -b / determinant, -c / determinant, a / determinant);
  }

  /** `angle.x` leans the upright axis and `angle.y` the level one; the same angle for both is a rotation. */
  static createSkew(angle: IPoint, result = new Matrix2D()) {
    return result.set(Math.cos(angle.y), -Math.sin(angle.x), Math.sin(angle.y), Math.cos(angle.x));
  }

  /** The scale acts before the matrix. */
  static scaleVector(matrix: Operand, scale: IPoint, result = new Matrix2D()) {
    return result.set(matrix.a * scale.x, matrix.b * scale.y, matrix.c * scale.x, matrix.d * scale.y);
  }

  /** The reverse of `createSkew` and `scaleVector`. A mirror image gets one negative scale. */
  static decompose({ a, b, c, d, determinant }: Operand, angle: Vector2D, scale: Vector2D) {
    const signX = determinant < 0 && a < d ? -1 : 1;
    const signY = determinant < 0 ? -signX : 1;
    scale.set(signX * Math.sqrt(a * a + c * c), signY * Math.sqrt(b * b + d * d));
    angle.set(Math.atan2(-b * signY, d * signY), Math.atan2(c * signX, a * signX));
  }

  /** Turns and scales from one matrix to the other, where mixing the four numbers would shrink the shape on the way. */
  static sphericalLinearInterpolation(from: Operand, to: Operand, amount: number, result = new Matrix2D()) {
    Matrix2D.decompose(from, fromAngle, fromScale);
    Matrix2D.decompose(to, toAngle, toScale);
    if ((fromScale.x < 0 && toScale.y < 0) || (fromScale.y < 0 && toScale.x < 0)) {
      Vector2D.scale(fromScale, -1, fromScale);
      fromAngle.x += fromAngle.x < 0 ? Math.PI : -Math.PI;
      fromAngle.y += fromAngle.x < 0 ? Math.PI : -Math.PI;
    }
    turnBothAxesAlike(fromAngle, toAngle);
    Matrix2D.createSkew(Vector2D.linearInterpolation(fromAngle, toAngle, amount, fromAngle), result);
    return Matrix2D.scaleVector(result, Vector2D.linearInterpolation(fromScale, toScale, amount, fromScale), result);
  }
}

/** Axes that turned in opposite directions would fold the shape over, so the one with the longer way goes round. */
function turnBothAxesAlike(from: Vector2D, to: Vector2D) {
  const wayX = from.x - to.x;
  const wayY = from.y - to.y;
  if (Math.abs(wayX - wayY) <= Math.PI) return;
  if (Math.abs(wayX) > Math.abs(wayY)) (wayX > 0 ? from : to).x -= MathHelper.PI_2;
  else (wayY > 0 ? from : to).y -= MathHelper.PI_2;
}
