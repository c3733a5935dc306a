type Operand = Readonly<Vector3D>;

/** Operations write into `result`, which may be one of their operands; without one they make a new vector. */
export class Vector3D {
  static readonly ZERO: Operand = new Vector3D();
  static readonly ONE: Operand = new Vector3D(1, 1, 1);
  static readonly UP: Operand = new Vector3D(0, 1, 0);

  x = 0;
  y = 0;
  z = 0;

  constructor(x = 0, y = 0, z = 0) {
    this.set(x, y, z);
  }

  get length() {
    return Math.sqrt(this.x * this.x + this.y * this.y + this.z * this.z);
  }

  set(x: number, y: number, z: number) {
    this.x = x;
    this.y = y;
    this.z = z;
    return this;
  }

  copyFrom(other: Operand) {
    return this.set(other.x, other.y, other.z);
  }

  clone() {
    return new Vector3D(this.x, this.y, this.z);
  }

  equals(other: Operand) {
    return this.x === other.x && this.y === other.y && this.z === other.z;
  }

  static add(a: Operand, b: Operand, result = new Vector3D()) {
    return result.set(a.x + b.x, a.y + b.y, a.z + b.z);
  }

  static subtract(a: Operand, b: Operand, result = new Vector3D()) {
    return result.set(a.x - b.x, a.y - b.y, a.z - b.z);
  }

  static scale(vector: Operand, factor: number, result = new Vector3D()) {
    return result.set(vector.x * factor, vector.y * factor, vector.z * factor);
  }

  /** The zero vector stays as it is. */
  static normalize(vector: Operand, result = new Vector3D()) {
    return Vector3D.scale(vector, 1 / (vector.length || 1), result);
  }

  static dot(a: Operand, b: Operand) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
  }

  static cross(a: Operand, b: Operand, result = new Vector3D()) {
    return result.set(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
  }

  /** The signed volume that the three span. */
  static volume(a: Operand, b: Operand, c: Operand) {
    return a.x * (b.y * c.z - b.z * c.y) + a.y * (b.z * c.x - b.x * c.z) + a.z * (b.x * c.y - b.y * c.x);
  }

  static linearInterpolation(this: void, from: Operand, to: Operand, amount: number, result = new Vector3D()) {
    return result.set(
      from.x + (to.x - from.x) * amount,
      from.y + (to.y - from.y) * amount,
      from.z + (to.z - from.z) * amount,
    );
  }
}
