/** Whatever has a place: a vector, a point, the corner of a rectangle, a literal. */
export interface IPoint {
  readonly x: number;
  readonly y: number;
}

const PARALLEL_TOLERANCE = 0.001;

/*
 * The value types of this folder start their fields with a number instead of declaring them as constructor properties.
 * A field that was `undefined` for a moment is kept boxed by the script engine: each fraction written would allocate.
 */

/** Operations write into `result`, which may be one of their operands; without one they make a new vector. */
export class Vector2D {
  static readonly ZERO: Readonly<Vector2D> = new Vector2D();
  static readonly ONE: Readonly<Vector2D> = new Vector2D(1, 1);
  static readonly LINEAR_INTERPOLATION_DELEGATE = Vector2D.linearInterpolation;

  x = 0;
  y = 0;

  constructor(x = 0, y = 0) {
    this.x = x;
    this.y = y;
  }

  get length() {
    return Math.sqrt(this.x * this.x + this.y * this.y);
  }

  set(x: number, y: number) {
    this.x = x;
    this.y = y;
    return this;
  }

  copyFrom(other: IPoint) {
    return this.set(other.x, other.y);
  }

  clone() {
    return new Vector2D(this.x, this.y);
  }

  equals(other: IPoint) {
    return this.x === other.x && this.y === other.y;
  }

  static add(a: IPoint, b: IPoint, result = new Vector2D()) {
    return result.set(a.x + b.x, a.y + b.y);
  }

  static subtract(a: IPoint, b: IPoint, result = new Vector2D()) {
    return result.set(a.x - b.x, a.y - b.y);
  }

  static multiply(a: IPoint, b: IPoint, result = new Vector2D()) {
    return result.set(a.x * b.x, a.y * b.y);
  }

  static scale(vector: IPoint, factor: number, result = new Vector2D()) {
    return result.set(vector.x * factor, vector.y * factor);
  }

  /** The zero vector stays as it is. */
  static normalize(vector: IPoint, result = new Vector2D()) {
    return Vector2D.scale(vector, 1 / (Math.sqrt(Vector2D.dot(vector, vector)) || 1), result);
  }

  static dot(a: IPoint, b: IPoint) {
    return a.x * b.x + a.y * b.y;
  }

  static cross(a: IPoint, b: IPoint) {
    return a.x * b.y - a.y * b.x;
  }

  static distance(a: IPoint, b: IPoint) {
    return Math.sqrt((a.x - b.x) ** 2 + (a.y - b.y) ** 2);
  }

  static linearInterpolation(this: void, from: IPoint, to: IPoint, amount: number, result = new Vector2D()) {
    return result.set(from.x + (to.x - from.x) * amount, from.y + (to.y - from.y) * amount);
  }

  /** Where the endless lines p1-p2 and p3-p4 cross. Parallel lines give false and the zero vector. */
  static intersection(p1: IPoint, p2: IPoint, p3: IPoint, p4: IPoint, result: Vector2D) {
    const firstX = p1.x - p2.x;
    const firstY = p1.y - p2.y;
    const secondX = p3.x - p4.x;
    const secondY = p3.y - p4.y;
    const denominator = firstX * secondY - firstY * secondX;
    if (Math.abs(denominator) <= PARALLEL_TOLERANCE) {
      result.set(0, 0);
      return false;
    }
    const first = Vector2D.cross(p1, p2);
    const second = Vector2D.cross(p3, p4);
    result.set((first * secondX - firstX * second) / denominator, (first * secondY - firstY * second) / denominator);
    return true;
  }
}
