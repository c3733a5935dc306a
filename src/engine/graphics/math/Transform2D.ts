import { Matrix2D } from './Matrix2D';
import type { IRectangle } from './RectangleBase';
import { RectangleF } from './RectangleF';
import { type IPoint, Vector2D } from './Vector2D';

const scratch = new Vector2D();

/** Where something stands in the world: world point = `transform` × (point − `origin`) + `position`. */
export class Transform2D {
  static readonly IDENTITY = new Transform2D();

  readonly position = new Vector2D();
  readonly origin = new Vector2D();
  readonly transform = new Matrix2D();

  copyFrom(other: Transform2D) {
    this.position.copyFrom(other.position);
    this.origin.copyFrom(other.origin);
    this.transform.copyFrom(other.transform);
    return this;
  }

  clone() {
    return new Transform2D().copyFrom(this);
  }

  equals(other: Transform2D) {
    return (
      this.position.equals(other.position) && this.origin.equals(other.origin) && this.transform.equals(other.transform)
    );
  }

  /** Turns own coordinates into those of the world. */
  transformVector(point: IPoint, result = new Vector2D()) {
    Matrix2D.multiplyVector(this.transform, Vector2D.subtract(point, this.origin, scratch), scratch);
    return Vector2D.add(scratch, this.position, result);
  }

  /** Turns coordinates of the world into own ones; returns nothing when a scale is 0. */
  invertTransformVector(point: IPoint, result = new Vector2D()) {
    const { a, b, c, d, determinant } = this.transform;
    if (determinant === 0) return undefined;
    const x = point.x - this.position.x;
    const y = point.y - this.position.y;
    return result.set((d * x - b * y) / determinant + this.origin.x, (a * y - c * x) / determinant + this.origin.y);
  }

  /** The upright bounds in the world of a rectangle in own coordinates. */
  boundingRectangle(rect: IRectangle, result = new RectangleF()) {
    return RectangleF.boundingRectangle(this.position, this.origin, rect, this.transform, result);
  }

  static linearInterpolation(from: Transform2D, to: Transform2D, amount: number, result = new Transform2D()) {
    Vector2D.linearInterpolation(from.position, to.position, amount, result.position);
    Vector2D.linearInterpolation(from.origin, to.origin, amount, result.origin);
    Matrix2D.sphericalLinearInterpolation(from.transform, to.transform, amount, result.transform);
    return result;
  }
}
