/** Bends time: 0 gives 0 and 1 gives 1. */
export type TimeFunction = (t: number) => number;
/** The value at `t`, from 0 to 1, of something that goes from `start` to `start + change`. */
export type Tweener = (t: number, start: number, change: number) => number;

const tweener =
  (curve: TimeFunction): Tweener =>
  (t, start, change) =>
    change * curve(t) + start;

/** All the forms of one curve. */
function tweeners(easeIn: TimeFunction, easeOut: TimeFunction) {
  const easeInOut: TimeFunction = (t) => (t < 0.5 ? 0.5 * easeIn(2 * t) : 0.5 * easeOut(2 * t - 1) + 0.5);
  const easeOutIn: TimeFunction = (t) => (t > 0.5 ? 0.5 * easeIn(2 * t - 1) + 0.5 : 0.5 * easeOut(2 * t));
  return {
    easeInOnUnitInterval: easeIn,
    easeOutOnUnitInterval: easeOut,
    easeInOutOnUnitInterval: easeInOut,
    easeOutInOnUnitInterval: easeOutIn,
    easeIn: tweener(easeIn),
    easeOut: tweener(easeOut),
    easeInOut: tweener(easeInOut),
  };
}
const mirrored = (easeIn: TimeFunction) => tweeners(easeIn, (t) => 1 - easeIn(1 - t));

const overshoot = 1.70158;
const linear: TimeFunction = (t) => t;

export const TweenersLinear = { linearOnUnitInterval: linear, linear: tweener(linear) };
export const TweenersQuad = mirrored((t) => t * t);
export const TweenersCubic = mirrored((t) => t * t * t);
export const TweenersQuart = mirrored((t) => t * t * t * t);
export const TweenersQuint = mirrored((t) => t * t * t * t * t);
export const TweenersSine = mirrored((t) => 1 - Math.sin(((1 - t) * Math.PI) / 2));
export const TweenersBack = mirrored((t) => t * t * (t + overshoot * (t - 1)));

export const TweenersElastic = {
  /** Swings about the end value and comes to rest there at `duration`. */
  easeOut(this: void, t: number, start: number, change: number, duration = 1): number {
    const period = 0.3;
    const progress = t / duration;
    if (progress <= 0) return start;
    if (progress >= 1) return start + change;
    return change * 2 ** (-10 * progress) * Math.sin(((progress - period / 4) * 2 * Math.PI) / period) + change + start;
  },
};

/** Builders of curves between the straight line (amount 0) and those of a family (amount 1). */
function builders(family: typeof TweenersQuad) {
  const blend =
    (curve: TimeFunction) =>
    (amount: number): TimeFunction =>
      amount === 1 ? curve : (t) => amount * curve(t) + (1 - amount) * t;
  return {
    buildEaseInOnUnitInterval: blend(family.easeInOnUnitInterval),
    buildEaseOutOnUnitInterval: blend(family.easeOutOnUnitInterval),
    buildEaseInOutOnUnitInterval: blend(family.easeInOutOnUnitInterval),
    buildEaseOutInOnUnitInterval: blend(family.easeOutInOnUnitInterval),
  };
}

export const TweenersQuadBuilder = builders(TweenersQuad);
export const TweenersQuartBuilder = builders(TweenersQuart);
export const TweenersQuintBuilder = builders(TweenersQuint);
