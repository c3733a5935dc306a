const steps = [
  { from: 750, step: 50 },
  { from: 300, step: 25 },
  { from: 35, step: 10 },
  { from: 25, step: 5 },
  { from: 20, step: 4 },
  { from: 10, step: 3 },
];

export class SteppedRounding {
  /** Rounds up, in steps that grow with the value. */
  static round(value: number): number {
    const step = steps.find(({ from }) => value >= from)?.step ?? 1;
    return value > 0 ? step * Math.ceil(value / step) : 0;
  }
}
