/** A curve that is walked in steps. */
export interface ISteppingCurve {
  readonly isDone: boolean;
  readonly y: number;
  step(length: number): unknown;
}

/** Integrates motion curves, each only once for a step length. */
export class CurveIntegrator {
  private readonly integrals = new WeakMap<ISteppingCurve, Map<number, number>>();

  integrate(curve: ISteppingCurve, step: number): number {
    const byStep = this.integrals.get(curve) ?? new Map<number, number>();
    this.integrals.set(curve, byStep);
    if (!byStep.has(step)) {
      let sum = 0;
      while (!curve.isDone) {
        curve.step(step);
        sum += curve.y;
      }
      byStep.set(step, sum * step);
    }
    return byStep.get(step)!;
  }
}
