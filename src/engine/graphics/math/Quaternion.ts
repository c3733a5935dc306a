import { MathHelper } from './MathHelper';
import type { Matrix4D } from './Matrix4D';
import { Vector3D } from './Vector3D';

export class Quaternion {
  static readonly IDENTITY: Readonly<Quaternion> = new Quaternion();

  x = 0;
  y = 0;
  z = 0;
  w = 1;

  constructor(x = 0, y = 0, z = 0, w = 1) {
    this.set(x, y, z, w);
  }

  set(x: number, y: number, z: number, w: number) {
    this.x = x;
    this.y = y;
    this.z = z;
    this.w = w;
    return this;
  }

  copyFrom(other: Readonly<Quaternion>) {
    return this.set(other.x, other.y, other.z, other.w);
  }

  /** Starts from the largest component, so that nothing is divided by a number near 0. */
  static createFromRotationMatrix(matrix: Readonly<Matrix4D>, result = new Quaternion()) {
    const { m11, m12, m13, m21, m22, m23, m31, m32, m33 } = matrix;
    const trace = m11 + m22 + m33;
    if (trace > 0) {
      const twice = 2 * Math.sqrt(trace + 1);
      return result.set((m23 - m32) / twice, (m31 - m13) / twice, (m12 - m21) / twice, twice / 4);
    }
    if (m11 >= m22 && m11 >= m33) {
      const twice = 2 * Math.sqrt(1 + m11 - m22 - m33);
      return result.set(twice / 4, (m12 + m21) / twice, (m13 + m31) / twice, (m23 - m32) / twice);
    }
    if (m22 > m33) {
      const twice = 2 * Math.sqrt(1 + m22 - m11 - m33);
      return result.set((m21 + m12) / twice, twice / 4, (m32 + m23) / twice, (m31 - m13) / twice);
    }
    const twice = 2 * Math.sqrt(1 + m33 - m11 - m22);
    return result.set((m31 + m13) / twice, (m32 + m23) / twice, twice / 4, (m12 - m21) / twice);
  }

  /** The Euler angles in radians: about x first, then y, then z. */
  static createRotationXYZ({ x, y, z, w }: Readonly<Quaternion>, result = new Vector3D()) {
    const pitch = Math.asin(-MathHelper.clamp(2 * (z * x - y * w), -1, 1));
    if (Math.cos(pitch) <= MathHelper.EPSILON) {
      // Gimbal lock: x and z turn about the same axis, so z takes all of it.
      return result.set(0, pitch, Math.atan2(-2 * (x * y - z * w), 1 - 2 * (x * x + z * z)));
    }
    return result.set(
      Math.atan2(2 * (y * z + x * w), 1 - 2 * (y * y + x * x)),
      pitch,
      Math.atan2(2 * (x * y + z * w), 1 - 2 * (y * y + z * z)),
    );
  }
}
