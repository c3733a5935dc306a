export class MathHelper {
  static readonly EPSILON = 1e-6;
  static readonly PI = Math.PI;
  /** A whole turn. */
  static readonly PI_2 = 2 * Math.PI;
  static readonly LINEAR_DOUBLE_INTERPOLATION_DELEGATE = MathHelper.linearInterpolation;

  static clamp(this: void, value: number, min: number, max: number) {
    return value < min ? min : value > max ? max : value;
  }

  static linearInterpolation(this: void, from: number, to: number, amount: number) {
    return from + (to - from) * amount;
  }

  /** The curve from `from` to `to` that leans toward the two inner points. */
  static cubicBezierInterpolation(this: void, from: number, first: number, second: number, to: number, amount: number) {
    const rest = 1 - amount;
    return rest * rest * (rest * from + 3 * amount * first) + amount * amount * (3 * rest * second + amount * to);
  }

  static toRadians(this: void, degrees: number) {
    return (degrees * Math.PI) / 180;
  }

  static toDegrees(this: void, radians: number) {
    return (radians * 180) / Math.PI;
  }

  static isPowerOfTwo(this: void, value: number) {
    return value > 0 && (value & (value - 1)) === 0;
  }
}
