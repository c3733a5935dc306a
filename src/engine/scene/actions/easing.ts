/** Maps linear time to eased time. It returns 0 for 0 and 1 for 1. */
export type TimeFunction = (t: number) => number;
/** The value at `t`, from 0 to 1, of something that goes from `start` to `start + change`. */
export type Tweener = (t: number, start: number, change: number) => number;

enum Form {
  In,
  Out,
  InOut,
  OutIn,
}

/**
 * A blend of the straight line (amount 0) and a power of t (amount 1). All the curves of scene packages are this one
 * function, so the script engine can inline it where they are called, and no fraction is boxed on the way.
 */
function powerCurve(power: number, form: Form, amount = 1): TimeFunction {
  return (t) => {
    const hasHalves = form >= Form.InOut;
    const isLate = hasHalves && t >= 0.5;
    const part = hasHalves ? 2 * t - (isLate ? 1 : 0) : t;
    const slowsDown = (form === Form.Out || form === Form.OutIn) !== isLate;
    const base = slowsDown ? 1 - part : part;
    let raised = base;
    for (let factors = 1; factors < power; factors++) raised *= base;
    const eased = slowsDown ? 1 - raised : raised;
    return amount * (hasHalves ? (eased + (isLate ? 1 : 0)) / 2 : eased) + (1 - amount) * t;
  };
}

const tweener =
  (curve: TimeFunction): Tweener =>
  (t, start, change) =>
    change * curve(t) + start;

const tweeners = (power: number) => ({
  easeInOnUnitInterval: powerCurve(power, Form.In),
  easeOutOnUnitInterval: powerCurve(power, Form.Out),
  easeInOutOnUnitInterval: powerCurve(power, Form.InOut),
  easeOutInOnUnitInterval: powerCurve(power, Form.OutIn),
  easeIn: tweener(powerCurve(power, Form.In)),
  easeOut: tweener(powerCurve(power, Form.Out)),
  easeInOut: tweener(powerCurve(power, Form.InOut)),
});
const builders = (power: number) => ({
  buildEaseInOnUnitInterval: (amount: number) => powerCurve(power, Form.In, amount),
  buildEaseOutOnUnitInterval: (amount: number) => powerCurve(power, Form.Out, amount),
  buildEaseInOutOnUnitInterval: (amount: number) => powerCurve(power, Form.InOut, amount),
  buildEaseOutInOnUnitInterval: (amount: number) => powerCurve(power, Form.OutIn, amount),
});

export const TweenersLinear = { linearOnUnitInterval: powerCurve(1, Form.In) };
export const TweenersQuad = tweeners(2);
export const TweenersCubic = tweeners(3);
export const TweenersQuart = tweeners(4);
export const TweenersQuint = tweeners(5);
export const TweenersQuadBuilder = builders(2);
export const TweenersQuartBuilder = builders(4);
export const TweenersQuintBuilder = builders(5);

const overshoot = 1.70158;
const period = 0.3;
const backIn: TimeFunction = (t) => t * t * (t + overshoot * (t - 1));

export const TweenersSine = { easeInOut: tweener((t) => (1 - Math.cos(Math.PI * t)) / 2) };
export const TweenersBack = { easeIn: tweener(backIn), easeOut: tweener((t) => 1 - backIn(1 - t)) };
export const TweenersElastic = {
  /** Swings about the end value and comes to rest there at `duration`. */
  easeOut(this: void, t: number, start: number, change: number, duration = 1): number {
    const progress = t / duration;
    if (progress <= 0) return start;
    if (progress >= 1) return start + change;
    return change * 2 ** (-10 * progress) * Math.sin(((progress - period / 4) * 2 * Math.PI) / period) + change + start;
  },
};
