import { MathHelper } from '../../graphics/math/MathHelper';
import type { TimeFunction } from './easing';

/** This many bisections find a place on a time curve to one part in a million. */
const searchSteps = 20;

export class BezierTools {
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
