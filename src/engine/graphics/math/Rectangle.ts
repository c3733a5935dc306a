import { type IRectangle, RectangleBase } from './RectangleBase';
import type { ISize } from './Size';

/** A rectangle of whole numbers: the constructor, `set` and `copyFrom` cut fractions off. */
export class Rectangle extends RectangleBase {
  static readonly EMPTY: Readonly<Rectangle> = new Rectangle();

  constructor(x = 0, y = 0, width = 0, height = 0) {
    super();
    this.set(x, y, width, height);
  }

  get rectSize() {
    return this.size;
  }

  set(x: number, y: number, width: number, height: number) {
    this.x = x | 0;
    this.y = y | 0;
    this.width = width | 0;
    this.height = height | 0;
    return this;
  }

  clone() {
    return new Rectangle(this.x, this.y, this.width, this.height);
  }

  static fromSize(size: ISize) {
    return new Rectangle(0, 0, size.width, size.height);
  }

  static intersect(a: IRectangle, b: IRectangle, result = new Rectangle()) {
    return result.setToIntersection(a, b);
  }

  static union(a: IRectangle, b: IRectangle, result = new Rectangle()) {
    return result.setToUnion(a, b);
  }
}
