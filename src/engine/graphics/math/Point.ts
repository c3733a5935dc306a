import type { IPoint } from './Vector2D';

/** A place in whole numbers. */
export class Point {
  x = 0;
  y = 0;

  constructor(x = 0, y = 0) {
    this.set(x, y);
  }

  set(x: number, y: number) {
    this.x = x | 0;
    this.y = y | 0;
    return this;
  }

  copyFrom(other: IPoint) {
    return this.set(other.x, other.y);
  }

  clone() {
    return new Point(this.x, this.y);
  }

  equals(other: IPoint) {
    return this.x === other.x && this.y === other.y;
  }
}
