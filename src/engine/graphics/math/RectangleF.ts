import type { Matrix2D } from './Matrix2D';
import { type IRectangle, RectangleBase } from './RectangleBase';
import type { ISize } from './Size';
import type { IPoint } from './Vector2D';

export class RectangleF extends RectangleBase {
  static readonly EMPTY: Readonly<RectangleF> = new RectangleF();

  constructor(x = 0, y = 0, width = 0, height = 0) {
    super();
    this.set(x, y, width, height);
  }

  set(x: number, y: number, width: number, height: number) {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  clone() {
    return new RectangleF(this.x, this.y, this.width, this.height);
  }

  static fromSize(size: ISize) {
    return new RectangleF(0, 0, size.width, size.height);
  }

  static intersect(a: IRectangle, b: IRectangle, result = new RectangleF()) {
    return result.setToIntersection(a, b);
  }

  static union(a: IRectangle, b: IRectangle, result = new RectangleF()) {
    return result.setToUnion(a, b);
  }

  /** The upright bounds of `rect` after it was transformed about `origin` and moved to `position`. */
  static boundingRectangle(
    position: IPoint,
    origin: IPoint,
    rect: IRectangle,
    { a, b, c, d }: Readonly<Matrix2D>,
    result = new RectangleF(),
  ) {
    const { width, height } = rect;
    const left = rect.x - origin.x;
    const top = rect.y - origin.y;
    // From the first corner, each side of the rectangle reaches either toward the least or toward the greatest value.
    return result.set(
      a * left + b * top + position.x + Math.min(0, a * width) + Math.min(0, b * height),
      c * left + d * top + position.y + Math.min(0, c * width) + Math.min(0, d * height),
      Math.abs(a * width) + Math.abs(b * height),
      Math.abs(c * width) + Math.abs(d * height),
    );
  }
}
