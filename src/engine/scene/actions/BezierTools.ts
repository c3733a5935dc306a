import { MathHelper } from '../../graphics/math/MathHelper';
import { type IPoint, Vector2D } from '../../graphics/math/Vector2D';
import type { TimeFunction } from './easing';

/** This many bisections find a place on a time curve to one part in a million. */
const searchSteps = 20;

export class BezierTools {
  /** Returns the point at `t` on the quadratic curve from `p0` to `p2` with the control point `p1`. */
  static calculateBezierPoint(t: number, p0: IPoint, p1: IPoint, p2: IPoint, result = new Vector2D()): Vector2D {
    const first = (1 - t) * (1 - t);
    const middle = 2 * (1 - t) * t;
    const last = t * t;
    return result.set(first * p0.x + middle * p1.x + last * p2.x, first * p0.y + middle * p1.y + last * p2.y);
  }

  /** Divides the curve into `count` steps and returns their `count + 1` points. */
  static calculateBezierCurvePoints(count: number, p0: IPoint, p1: IPoint, p2: IPoint): Vector2D[] {
    return Array.from({ length: count + 1 }, (_, step) => this.calculateBezierPoint(step / (count || 1), p0, p1, p2));
  }

  /** The cubic curve from (0, 0) to (1, 1) with two inner points, read as progress over time. */
  static buildTimeCurve(x1: number, y1: number, x2: number, y2: number): TimeFunction {
    const { cubicBezierInterpolation } = MathHelper;
    return (time) => {
      if (time <= 0 || time >= 1) return time;
      let place = 0.5;
      for (let step = 0, width = 0.25; step < searchSteps; step++, width /= 2) {
        place += cubicBezierInterpolation(0, x1, x2, 1, place) < time ? width : -width;
      }
      return cubicBezierInterpolation(0, y1, y2, 1, place);
    };
  }
}
